/*
 * Binds the voice actor and illustrator rows to their master tables.
 */
#include "game/masterdata/tables/cv.h"

namespace game {
REFLECT(CvEntity, id, name)
TABLE(CvMaster, "mstCv")
REFLECT(IllustratorEntity, id, name, comment)
TABLE(IllustratorMaster, "mstIllustrator")
}
