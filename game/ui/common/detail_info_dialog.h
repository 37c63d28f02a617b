#pragma once
// A name, a line or a block of facts, and a text in detail: skills, for instance. The player closes it; nobody is told.
#include "game/ui/common/base_dialog.h"

namespace game {
class DetailInfoDialog : public BaseDialog {
public:
    Wired<Label> nameLabel, infoLabel, infoLongLabel, detailMsgLabel;
    Ptr<GameObject> line; // below the name and the facts, gone with them

    std::string closeBtnPath() const override { return "Window/CloseBtn"; }
    void Init();
    void Open(const std::string& name, const std::string& info, const std::string& detail);
    void OpenWithLongInfo(const std::string& name, const std::string& info, const std::string& detail);
    void OnClickClose();
    COMPONENT(DetailInfoDialog)

private:
    void open(const std::string& name, const std::string& info, const std::string& longInfo, const std::string& detail);
    bool isButtonEnable_ = false;
};
}
