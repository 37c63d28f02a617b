#include "game/masterdata/tables/cv.h"

namespace game {
REFLECT(CvEntity, id, name)
TABLE(CvMaster)
REFLECT(IllustratorEntity, id, name, comment)
TABLE(IllustratorMaster)
}
