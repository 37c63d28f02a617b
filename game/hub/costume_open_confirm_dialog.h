#pragma once
// Tells that a servant has something new to wear.
#include "game/ui/common/base_dialog.h"

namespace game {
class ServantFaceIconComponent;
struct ServantCostumeEntity;
struct UserServantCollectionEntity;

class CostumeOpenConfirmDialog : public BaseDialog {
public:
    static constexpr float CHANGE_FIGURE_ONLY_Y = 130, CHANGE_FIGURE_ONLY_ICON_Y = -54;
    void Init();
    void Setup(const Ref<UserServantCollectionEntity>& servant, const Ref<ServantCostumeEntity>& costume,
               const std::string& svtName);
    void Open(Callback closeAction); // runs when the player has closed it
    void OnClickCloseButton();

    Wired<Label> titleLabel, message, description, closeLabel;
    Wired<ServantFaceIconComponent> svtFaceIcon;
    COMPONENT(CostumeOpenConfirmDialog)

private:
    Callback closeAction;
    std::optional<std::pair<Vec3, Vec3>> usual; // where the layout puts the message and the icon
};
}
