#pragma once
// Shows a web page as text to scroll: headings, paragraphs, links. Scripts don't run. Links lead on inside the same
// view, and back() to the page before.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class ScrollView;
class WebRequest;
}

namespace game {
// The readable part of a page, with links as markup of a Label, as whole addresses.
std::string readablePage(std::string_view html, const std::string& address);
std::string resolveAddress(const std::string& link, const std::string& page);

class WebPage : public BaseMonoBehaviour {
public:
    Wired<ScrollView> scrollView;
    Wired<Label> pageLabel;
    Wired<GameObject> busyMark; // the window can be closed meanwhile

    WebPage();
    ~WebPage() override;
    // The first page of a view. Its heading isn't repeated where the window says the same; a window without a title
    // is told it, and says it.
    void Open(const std::string& address, const std::string& title = {});
    std::function<void(const std::string& heading)> onHeading;
    void ShowText(const std::string& text, bool isCentred = false);
    bool back(); // false: there is no page before
    void Clear();
    void OnClick(); // a link, perhaps
    void wake() override;
    void update() override;
    COMPONENT(WebPage)

private:
    void load(const std::string& address);
    Task Load(std::string address);
    void show(const std::string& text);
    std::unique_ptr<WebRequest> request_;
    std::vector<std::string> visited_;
    std::string title_;
    double askedAt_ = 0;
};
}
