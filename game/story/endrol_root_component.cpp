/*
 * Turns a credit text into lines and lets them rise over the screen until the caller is told of
 * the end. Play loads the bundle and makes the panel; Open parses the text into Credits, starts
 * music and lights, and runs roll, which calls place for each frame. place hands the lines in turn
 * to a pool of EndrolContentItem objects. Once opened, the roll is left through StopEndrol, be it
 * at its natural end, after a confirmed tap or because it could not run.
 */
#include "game/story/endrol_root_component.h"
#include "engine/core/world.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "engine/view/window.h"
#include "game/assets/asset_manager.h"
#include "game/common/option_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/script.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/story/endrol_effect_manager.h"
#include "game/story/script_numbers.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(EndrolContentItem, textLabel, columnTextLabel, imgSprite)
FIELDS(EndrolRootComponent, contentPref, endrolContentParent, effectManager)
CALLABLE(EndrolRootComponent, OnClickEndrol)

// ---- the text
static std::string behind(const std::string& text, char mark) {
    auto at = text.find(mark);
    return at == text.npos ? "" : text.substr(at + 1);
}
static bool says(const std::string& text, std::string_view word) { return text.find(word) != text.npos; }

// Orders work from where they stand: a line takes the font size, clearance and colour set before
// it. With size 24 and clearance 12 the tops are 0, 36, 72, and the clearance behind the last line
// counts in height too.
Credits::Credits(const std::string& text) {
    for (auto line : script::split(text, '\n')) {
        std::erase(line, '\r');
        if (line.starts_with('@')) {
            order(line);
        } else if (isInside) {
            auto next = read(line);
            next.top = height;
            height += next.height + float(defaultClearance);
            lines.push_back(std::move(next));
        }
    }
}
void Credits::order(const std::string& line) { // the first word that its name contains decides
    // Without a "=" find gives npos, and npos - 1 still reaches past the end, so "@start" yields
    // "start".
    auto name = line.substr(1, line.find('=') - 1), value = behind(line, '=');
    if (says(name, "start")) {
        isInside = true;
    } else if (says(name, "begine_time")) {
        startWaitTime = floatOf(value) / 10;
    } else if (says(name, "scroll")) {
        endrolTotalTime = floatOf(value) / 10;
    } else if (says(name, "end")) {
        isInside = false;
    } else if (says(name, "wait")) {
        endWaitTime = floatOf(value) / 10;
    } else if (says(name, "effect")) {
        auto parts = script::split(value, '~');
        // Missing parts become empty, so that all three can be read. For 40~1-3~1 they are "40",
        // "1-3" and "1"; the most is what stands behind the dash, 3, and is never below the least.
        parts.resize(3);
        effectTime = floatOf(parts[0]) / 10;
        effectLeast = std::clamp(intOf(parts[1]), 0, 20);
        effectMost = std::clamp(intOf(behind(parts[1], '-')), effectLeast, 20);
        effectOverlap = floatOf(parts[2]);
    } else if (says(name, "bgm")) {
        bgmName = value == "NULL" ? "" : value;
    } else if (says(name, "default_font_size")) {
        defaultFontSize = std::clamp(intOf(value), 1, 200);
    } else if (says(name, "default_clearance")) {
        defaultClearance = std::clamp(intOf(value), 0, 1000);
    } else if (says(name, "default_text_color")) {
        defaultTextColor = value;
    }
}
std::string Credits::coloured(const std::string& text) const {
    return says(text, "[") ? text : defaultTextColor + text;
}
CreditLine Credits::read(const std::string& line) const {
    CreditLine found{.fontSize = defaultFontSize, .height = float(defaultFontSize)};
    if (!line.starts_with('<')) {
        found.columns = {coloured(line)};
        return found;
    }
    size_t columns = 1;
    for (auto part : script::split(line, '~')) {
        bool isTag = part.starts_with('<');
        if (isTag || !found.image.empty()) std::erase_if(part, [](char c) { return c == '<' || c == '>' || c == '"'; });
        auto value = behind(part, '=');
        if (isTag && part.starts_with("Image")) {
            found.image = value;
            found.height = 0;
        } else if (!found.image.empty()) {
            (says(part, "width") ? found.width : found.height) = std::clamp(floatOf(value), 0.0f, 2000.0f);
        } else if (isTag && part.starts_with("column")) {
            // Asked before the general tag with a value, which would take column=2 for a font size
            // of 2.
            columns = size_t(std::clamp(intOf(value), 1, 3));
        } else if (isTag && !value.empty()) {
            found.fontSize = std::clamp(intOf(value), 1, 200);
            found.height = float(found.fontSize);
        } else if (isTag) {
            found.pivot = says(part, "left") ? Pivot::Left : says(part, "right") ? Pivot::Right : Pivot::Center;
        } else {
            found.columns.push_back(coloured(part));
        }
    }
    // With one column only the last text counts. The resize drops surplus columns and fills
    // missing ones with empty text, so Show can rely on one to three.
    if (columns == 1 && !found.columns.empty()) found.columns = {found.columns.back()};
    found.columns.resize(columns);
    return found;
}

// ---- a line
void EndrolContentItem::Show(const CreditLine& line) {
    // Each part is set or hidden anew, since place gives the same item one line after another. One
    // column goes to textLabel; two go to the side labels, 20 from the middle; with three,
    // textLabel takes the second and the sides, 130 away, the first and third.
    bool isImage = !line.image.empty();
    auto count = line.columns.size();
    auto show = [&](Label& label, size_t column, bool isShown) {
        label.gameObject().isActive(isShown);
        if (!isShown) return;
        label.fontSize(line.fontSize);
        label.text(line.columns[column]);
    };
    imgSprite->gameObject().isActive(isImage);
    if (isImage) {
        imgSprite->spriteName(line.image);
        imgSprite->size({line.width, line.height});
    }
    show(*textLabel, count == 3 ? 1 : 0, !isImage && count != 2);
    textLabel->alignment(line.pivot == Pivot::Left    ? Align::Left
                         : line.pivot == Pivot::Right ? Align::Right
                                                      : Align::Center);
    for (size_t side = 0; side < 2; ++side) {
        show(columnTextLabel[side], side ? count - 1 : 0, !isImage && count > 1);
        auto away = count == 3 ? 130.0f : 20.0f;
        columnTextLabel[side].gameObject().localPosition({side ? away : -away, 0, 0});
    }
}

// ---- the roll
void EndrolRootComponent::Play(GameObject& parent, Callback then) {
    // Copes with an empty reference, so that the caller is told even if the bundle, the panel or
    // the parent is missing. The parent is held as a Ptr because it may go while the bundle loads.
    auto show = [below = Ptr<GameObject>(&parent), then](const Ref<AssetData>& loaded) {
        auto panel = below && loaded ? loaded->GetObject<GameObject>("EndrolPanel") : nullptr;
        auto made = panel ? createObject(panel, below) : nullptr;
        auto whenOver = [made = Ptr<GameObject>(made), loaded, then] {
            if (made) destroy(made);
            if (loaded) AssetManager::releaseAsset(loaded);
            then();
        };
        auto root = made ? made->get<EndrolRootComponent>() : nullptr;
        root ? root->Open(loaded, whenOver) : whenOver();
    };
    if (!AssetManager::loadAssetStorage("Endroll", show)) show({});
}
void EndrolRootComponent::Open(const Ref<AssetData>& assetData, Callback endCallback) {
    mEndAct = std::move(endCallback);
    // The text must be parsed first, as the music, the lights and place read the result. nextLine,
    // shown and isEnding are not reset here, so each roll needs a fresh component, which Play
    // makes.
    credits.emplace(assetData->GetObjectText("credit").value_or(""));
    Window::frameRate(60); // it rises smoothly
    if (!credits->bgmName.empty()) SoundManager::playJingle(credits->bgmName);
    effectManager->EndEffect();
    if (credits->effectTime > 0)
        effectManager->SetEndRollTimes({.allTime = credits->endrolTotalTime,
                                        .waitTime = credits->startWaitTime,
                                        .length = credits->effectTime,
                                        .overlap = credits->effectOverlap,
                                        .least = credits->effectLeast,
                                        .most = credits->effectMost},
                                       gameObject());
    gameObject().isActive(true);
    place(0);
    if (auto ui = CommonUI::Instance()) ui->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
    if (!run(roll())) StopEndrol(); // nobody would see it
}
Task EndrolRootComponent::roll() {
    co_await seconds(credits->startWaitTime);
    // Evenly, so that each name stays as long as the others.
    auto way = credits->height + MOVE_DISPLAY_HEIGHT, speed = way / std::max(credits->endrolTotalTime, 0.1f);
    // A roll 1220 high has a way of 1800, which in 60 seconds makes 30 a second. At the end its
    // lower edge stands at 580 - 288 = 292, just above the screen's top at 288. The clock's delta
    // keeps the pace independent of the frame rate.
    for (float risen = 0; risen < way; risen += speed * float(world().clock.delta)) {
        place(risen);
        co_await nextFrame();
    }
    co_await seconds(credits->endWaitTime);
    StopEndrol();
}
// The first line begins below the screen. A line that has left above makes room for the next one.
void EndrolRootComponent::place(float risen) {
    static constexpr float Half = 288;
    endrolContentParent->localPosition({0, risen - Half, 0});
    auto& lines = credits->lines;
    // Needs an entry in shown for the item already. The item is placed by its middle: top 36 and
    // height 24 give y = -48.
    auto showNext = [&](size_t item) {
        auto& line = lines[shown[item] = nextLine++];
        items[item]->Show(line);
        items[item]->gameObject().localPosition({0, -line.top - line.height / 2, 0});
    };
    for (size_t i = 0; i < items.size() && nextLine < lines.size(); ++i) {
        // The line's lower end has passed the whole 576 of the screen: with top 0 and height 24 it
        // is gone after 600.
        bool isGone = risen - lines[shown[i]].top - lines[shown[i]].height > 2 * Half;
        if (isGone) showNext(i);
    }
    // Of small ones more fit on the screen.
    while (nextLine < lines.size() && (items.size() < DISPLAY_OBJECT_NUM || lines[nextLine].top <= risen)) {
        // The first DISPLAY_OBJECT_NUM items are made ahead. Beyond them one is added only when
        // the next line has reached the lower edge and the loop above found no item for it.
        items.push_back(createObject(&contentPref.seed(*this), endrolContentParent)->get<EndrolContentItem>());
        shown.push_back(0);
        showNext(items.size() - 1);
    }
}

// ---- the end
void EndrolRootComponent::OnClickEndrol() {
    auto ui = CommonUI::Instance();
    if (!ui || isEnding) return;
    using Texts = LocalizationManager;
    ui->OpenConfirmDialog(Texts::Get("ENDROLL_TITLE"), Texts::Get("ENDROLL_MESSAGE"), Texts::Get("ENDROLL_DECIDE"),
                          Texts::Get("ENDROLL_CANCEL"), whileAlive([this, ui](bool isSkip) {
                              ui->CloseConfirmDialog();
                              if (isSkip) StopEndrol();
                          }));
}
void EndrolRootComponent::StopEndrol() {
    if (std::exchange(isEnding, true)) return;
    auto end = whileAlive([this] {
        // A dialog opened by a tap may still be up when the roll ends by itself.
        if (auto ui = CommonUI::Instance()) ui->CloseConfirmDialog();
        SoundManager::fadeoutJingle(1);
        Window::frameRate(OptionManager::GetHighFPS() ? 60 : 30);
        // Comes last, since the callback from Play destroys the panel that holds this component.
        callOnce(mEndAct);
    });
    auto ui = CommonUI::Instance();
    // Without a UI, or when the fade does not start, the end comes at once instead of behind the
    // black.
    if (!ui || !ui->maskFadeout(MaskFade::Kind::BLACK, MeridelSceneManager::DEFAULT_FADE_TIME, end)) end();
}
}
