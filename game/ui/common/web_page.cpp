/*
 * Fetches a web page, turns its HTML into label markup and shows it to scroll. Open, a tapped link
 * and back() all end in load, which notes the address in visited_ and starts the Load coroutine in
 * place of one still running. Load waits for the request, lets readablePage write the text with
 * resolveAddress completing its links, and hands it to show. The last entry of visited_ is the
 * page on show, so its length tells whether there is a way back. Clear and ShowText end a running
 * load and forget that path.
 */
#include "game/ui/common/web_page.h"
#include "engine/device/web_request.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/pointer.h"
#include "engine/view/scroll_view.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include <charconv>

namespace game {
FIELDS(WebPage, scrollView, pageLabel, busyMark)
CALLABLE(WebPage, OnClick)

namespace {
constexpr const char *LinkEnd = "[/url][-]", *HeadingColour = "[FFD98A]";
// Checked before each step of readablePage, so the text can pass it by one step, such as a link's
// markup; an open link is still closed afterwards.
constexpr size_t LargestPage = 200'000; // bytes of text; what comes after is left out

char lower(char c) { return char(std::tolower(uint8_t(c))); }
std::string lowered(std::string_view text) {
    std::string out(text);
    std::ranges::transform(out, out.begin(), lower);
    return out;
}
// The name is sought in lower case but the value is cut from the original, as addresses depend on
// case: from a HREF='News/1' comes News/1. A quoted value runs to the same quote, or to the tag's
// end without one.
std::string attribute(std::string_view tag, const std::string& name) {
    auto at = lowered(tag).find(name + "=");
    if (at == std::string::npos) return {};
    auto rest = tag.substr(at + name.size() + 1);
    char quote = rest.empty() ? 0 : rest[0];
    if (quote == '"' || quote == '\'') {
        rest.remove_prefix(1);
        return std::string(rest.substr(0, rest.find(quote)));
    }
    return std::string(rest.substr(0, rest.find_first_of(" \t\r\n>")));
}
// The shifts bind tighter than the |, so 0xA9 becomes 0xC0|2 and 0x80|0x29, the bytes C2 A9. A
// code from 0x110000 up adds nothing.
void appendUtf8(std::string& out, uint32_t c) {
    if (c < 0x80) {
        out += char(c);
    } else if (c < 0x800) {
        out += char(0xC0 | c >> 6);
        out += char(0x80 | (c & 0x3F));
    } else if (c < 0x10000) {
        out += char(0xE0 | c >> 12);
        out += char(0x80 | (c >> 6 & 0x3F));
        out += char(0x80 | (c & 0x3F));
    } else if (c < 0x110000) {
        out += char(0xF0 | c >> 18);
        out += char(0x80 | (c >> 12 & 0x3F));
        out += char(0x80 | (c >> 6 & 0x3F));
        out += char(0x80 | (c & 0x3F));
    }
}
// Reads "&amp;" and the like at the start of the text; gives its length, 0 when it is none.
size_t readEntity(std::string_view text, std::string& out) {
    static constexpr std::pair<std::string_view, std::string_view> known[] = {
        {"&amp;", "&"},  {"&lt;", "<"},   {"&gt;", ">"},  {"&quot;", "\""},
        {"&apos;", "'"}, {"&nbsp;", " "}, {"&copy;", "©"}};
    for (auto& [entity, sign] : known) {
        if (text.starts_with(entity)) return out += sign, entity.size();
    }
    // Ten characters hold the longest code point in hex, &#x10FFFF; with its semicolon at 9. A
    // lone & in running text thus costs no long search.
    auto end = text.substr(0, 10).find(';');
    if (!text.starts_with("&#") || end == text.npos) return 0;
    bool isHex = text.size() > 2 && lower(text[2]) == 'x';
    uint32_t code = 0;
    auto first = text.data() + (isHex ? 3 : 2), last = text.data() + end;
    auto [stop, error] = std::from_chars(first, last, code, isHex ? 16 : 10);
    // The digits must reach right up to the semicolon. &#65; gives A and length 5, while &#6z;
    // gives 0 and the caller prints the & as it stands.
    if (error != std::errc() || stop != last || first == last) return 0;
    appendUtf8(out, code);
    return end + 1;
}
}

std::string resolveAddress(const std::string& link, const std::string& page) {
    if (link.find("://") != link.npos) return link;
    auto scheme = page.find("://");
    if (scheme == page.npos) return link;
    if (link.starts_with("//")) return page.substr(0, scheme + 1) + link;
    // Where the host ends: at the first of / ? # behind the scheme, or at the end of a page
    // address that has only a host.
    auto hostEnd = std::min(page.find_first_of("/?#", scheme + 3), page.size());
    if (link.starts_with("/")) return page.substr(0, hostEnd) + link;
    // The query goes first, so that a slash inside it isn't taken for one of the path. On a page
    // /news/1?a=b/c the link 2 leads to /news/2.
    auto path = page.substr(0, page.find_first_of("?#", hostEnd));
    auto slash = path.rfind('/');
    // Without a path the last slash is that of the scheme, before hostEnd; then the link is put
    // straight behind the host.
    return (slash < hostEnd || slash == path.npos ? path.substr(0, hostEnd) : path.substr(0, slash)) + "/" + link;
}

std::string readablePage(std::string_view html, const std::string& address) {
    static constexpr std::string_view lineTags[] = {"p",  "div", "br",      "tr",      "h1",     "h2", "h3",   "h4",
                                                    "ul", "ol",  "section", "article", "header", "hr", "table"};
    // Lowering goes byte by byte and keeps the length, so an index into html fits lowerPage too.
    std::string out, lowerPage = lowered(html);
    bool isLink = false, needsSpace = false;
    auto newLine = [&] {
        needsSpace = false;
        // Stops at two line ends, so nested blocks leave one empty line at most, and none at the
        // top.
        if (!out.empty() && !out.ends_with("\n\n")) out += '\n';
    };
    for (size_t i = 0; i < html.size() && out.size() < LargestPage;) {
        if (html[i] == '<') {
            // Comments come before tags, since a > inside one would otherwise end it too early. An
            // unclosed comment swallows the rest.
            if (html.substr(i).starts_with("<!--")) {
                auto end = html.find("-->", i);
                i = end == html.npos ? html.size() : end + 3;
                continue;
            }
            auto end = html.find('>', i);
            if (end == html.npos) break;
            auto tag = html.substr(i + 1, end - i - 1);
            bool isEnd = tag.starts_with('/');
            // isEnd counts as 0 or 1 here and skips the slash: /H1 gives h1, and br/ gives br.
            auto name = lowered(tag.substr(isEnd, tag.find_first_of(" \t\r\n/", isEnd) - isEnd));
            i = end + 1;
            if (!isEnd && (name == "script" || name == "style" || name == "title")) { // not for reading
                // Jumps to the closing tag, whatever its case; the next round reads that tag and
                // it adds nothing. Without one the rest of the page is skipped.
                i = std::min(lowerPage.find("</" + name, i), html.size());
            } else if (name == "a" && (isEnd || !attribute(tag, "href").empty())) {
                // Links don't nest: a new one first closes the one that is open. An anchor without
                // href never gets here and leaves no trace.
                if (isLink) out += LinkEnd;
                isLink = !isEnd;
                // A waiting space is written before the markup, so it doesn't become part of the
                // link.
                if (isLink && needsSpace) out += ' ', needsSpace = false;
                if (isLink) out += "[9FE8FF][url=" + resolveAddress(attribute(tag, "href"), address) + "]";
            } else if (name == "li") {
                if (!isEnd) out += out.empty() || out.ends_with('\n') ? "・" : "\n・";
                needsSpace = false;
            } else if (std::ranges::find(lineTags, name) != std::end(lineTags)) {
                bool isHeading = name.size() == 2 && name[0] == 'h' && name != "hr";
                // The colour ends before the line does and begins after it, so a heading reads
                // colour, words, [-], line end. Load compares with exactly this order.
                if (isHeading && isEnd) out += "[-]";
                newLine();
                if (isHeading && !isEnd) out += HeadingColour;
            }
        } else if (std::isspace(uint8_t(html[i]))) {
            // A run of white space only leaves a note; the space is written with the next visible
            // character, so lines neither begin nor end with one.
            needsSpace = !out.empty() && !out.ends_with('\n');
            ++i;
        } else {
            if (std::exchange(needsSpace, false)) out += ' ';
            size_t length = html[i] == '&' ? readEntity(html.substr(i), out) : 0;
            if (!length) out += html[i];
            i += std::max<size_t>(length, 1);
        }
    }
    if (isLink) out += LinkEnd;
    while (out.ends_with('\n')) out.pop_back();
    return out;
}

// Both stand here because the header only declares WebRequest, and the unique_ptr needs the whole
// type to delete it.
WebPage::WebPage() = default;
WebPage::~WebPage() = default;

void WebPage::Open(const std::string& address, const std::string& title) {
    visited_.clear();
    title_ = title;
    load(address);
}
void WebPage::load(const std::string& address) {
    visited_.push_back(address);
    // The older load has to end before the new one starts, or its late answer could replace the
    // newer page.
    stop("load");
    run(Load(address), "load");
}
// load adds the address again, so both entries are taken off first: from A, B it goes to an empty
// list and then to A. The address is copied before its entry goes.
bool WebPage::back() {
    if (visited_.size() < 2) return false;
    visited_.pop_back();
    auto address = visited_.back();
    visited_.pop_back();
    load(address);
    return true;
}
void WebPage::Clear() {
    // The waiting coroutine reads request_, so it is stopped before the request is dropped.
    stop("load");
    request_.reset();
    visited_.clear();
    pageLabel->alignment(Align::Left);
    show({});
}
Task WebPage::Load(std::string address) {
    show({});
    request_ = std::make_unique<WebRequest>(WebRequest::Order{.url = address, .silence = 30});
    askedAt_ = world().clock.realTime;
    co_await until([this] { return request_->isDone(); });
    auto page = request_->isSuccess() ? readablePage(request_->bytes(), address) : text("WEB_VIEW_NOT_AVAILABLE");
    if (title_.empty() && page.starts_with(HeadingColour)) {
        auto begin = std::strlen(HeadingColour);
        // Takes the words up to the next markup: [FFD98A]News[-] gives News.
        title_ = page.substr(begin, page.find('[', begin) - begin); // a heading with a link stays on its page, too
        if (onHeading) onHeading(title_);
    }
    auto heading = HeadingColour + title_ + "[-]\n";
    // Only the first page drops a heading equal to the title, also when back() returns to it. A
    // page that is nothing but its heading has no line end after it and keeps it.
    if (visited_.size() == 1 && page.starts_with(heading)) page.erase(0, page.find_first_not_of('\n', heading.size()));
    show(page);
    request_.reset();
}
void WebPage::ShowText(const std::string& text, bool isCentred) {
    Clear();
    // After Clear, which sets the alignment to the left again.
    if (isCentred) pageLabel->alignment(Align::Center);
    show(text);
}
void WebPage::show(const std::string& text) {
    pageLabel->text(text);
    if (auto collider = pageLabel->get<Collider>()) collider->followsWidget(true);
    scrollView->resetPosition();
}
void WebPage::wake() {
    PointerListener::on(pageLabel->gameObject()).onClick = [this] { OnClick(); };
}
void WebPage::update() {
    constexpr double Moment = 0.3;
    // The mark waits 0.3 seconds, so a quick answer doesn't make it flash; it goes once Load drops
    // the request.
    busyMark->isActive(request_ && world().clock.realTime > askedAt_ + Moment);
}
void WebPage::OnClick() {
    auto address = pageLabel->linkAt(Pointer::worldPoint(Pointer::lastTouchPosition(), gameObject()));
    // resolveAddress leaves whole addresses of other schemes as they are; a tap on such a link
    // does nothing.
    if (!address.starts_with("http")) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    load(address);
}
}
