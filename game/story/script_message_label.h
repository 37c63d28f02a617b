#pragma once
// One piece of a story's text as it stands on the screen, and what the markup of such texts means.
//
// A label knows what it shows and where. draw() gives it widgets; the back log draws copies without any.
//
// Markup stands in brackets, which may hold further ones: "[#base:ruby]", "[image name]", "[r]". Places in a text are
// counted in bytes, lengths in letters that are seen.
#include "engine/core/object.h"
#include "engine/view/text.h"
#include <optional>

namespace engine {
class Label;
class Sprite;
}

namespace game {
using namespace engine;

class ScriptMessageLabel : public Record {
public:
    enum class VerticalAlign : int32_t { Top, Center, Bottom, Default = Top };
    enum class HorizontalAlign : int32_t { Left, Center, Right };
    static constexpr const char* LINE_ORDER = "[line ";
    static constexpr float Leading = 0.11f; // of a letter's size: fonts keep it free above their letters

    // ---- what it shows
    std::string mainText, rubyText, imageText; // with the colour that holds where it begins
    FontFace fontType = FontFace::Plain;
    int32_t fontSize = 0, rubySize = 0;
    Vec2 mainPosition{}, rubyPosition{}; // upper left corners; y grows upwards
    float widthSize = 0, yOffset = 0;
    Colour imageColour{1};
    float stepTime = 0;     // seconds for each letter; 0: at once
    int32_t dispLength = 0; // letters
    std::string effectName;
    float effectWait = 0;
    std::string playVoiceAssetName, playVoiceObjectName; // to hear it again, in the back log
    float playVoiceVolume = 1;
    bool isVoice() const { return !playVoiceAssetName.empty() && !playVoiceObjectName.empty(); }

    Ptr<Label> main, ruby;
    Ptr<Sprite> image;
    Ptr<GameObject> effect, effectPlace; // holds it, leads it
    // Its widgets, below the root. An effect lies in front, where nothing cuts it, and follows its place in the text.
    void draw(GameObject& root, int32_t depth, GameObject* front = nullptr);
    void show(int32_t letters); // so many of them; below 0: all
    void Destroy();             // its widgets

    // ---- tags
    static std::optional<size_t> GetBraceIndex(std::string_view text,
                                               size_t start); // the "]" that closes what `start` is in
    static std::string GetCommandName(std::string_view text, size_t start);
    // What stands between colons, from `start` to the end of the tag. Quoted stretches stay whole, with their quotes.
    static std::vector<std::string> AnalysTagParam(std::string_view text, size_t start);
    static std::string GetTagSplitString(std::string_view text, size_t start, int32_t index); // the n-th, from 1
    // Whether it is a colour tag; then the current colour changes with it, and both give way to an enforced one.
    static bool RefectColorTag(std::string& colorTag, std::string& tag, const std::string& enforceColor = {});
    static std::string GetTagFairingString(std::string_view text); // brackets without a partner become wide letters

    // ---- what is seen
    struct Shown {
        std::string text;
        int32_t length = 0;
    };
    static Shown GetTextByLen(std::string_view text, int32_t length); // with its tags; below 0: all
    static int32_t StrlenByDisp(std::string_view text) { return GetTextByLen(text, -1).length; }
    static std::string SubstrByDisp(std::string_view text, int32_t length) { return GetTextByLen(text, length).text; }

    // ---- names of sizes and places
    static int32_t GetFontSize(std::string_view sizeName, int32_t defaultSize = 0); // the default for an unknown name
    static std::string GetFontSizeString(int32_t size);
    static VerticalAlign GetVerticalAlignFromString(std::string_view name);

    // ---- speakers: a class, a figure's letter and a name, as far as a script gives them
    struct TalkName {
        std::string imageName, className, charaName;
        int32_t charaIndex = -1;
    };
    static TalkName GetTalkName(std::string_view talkName);
    static int32_t ConvertInteger(std::string_view digits); // wide ones too
    static int32_t ConvertCharaIndex(std::string_view letters);
    // A servant's name, or one of the two that follow its id, as long as its true name is hidden or once it isn't.
    static std::string GetServantChangeName(const std::vector<std::string>& param);
};
}
