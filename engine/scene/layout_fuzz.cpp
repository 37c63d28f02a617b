// Layouts, graphs and clips come from downloaded bundles: whatever their text says, the scene stands, runs and goes.
#include "engine/core/world.h"
#include "engine/scene/layout.h"
#include "engine/scene/resources.h"

using namespace engine;

// Holds one field of each kind that a layout fills in its own way (wired part, list, pointer,
// vector, colour, curve, number), so that damaged text reaches the reading of each.
struct FuzzCell : Component {
    Wired<Component> part;
    WiredList<GameObject> label{2};
    Ptr<GameObject> other;
    Vec3 pitch{};
    Colour tint{1};
    Curve curve;
    int32_t count = 0;
    void OnClick() {}
    void OnClickOk() { ++count; }
    void Take(int32_t n) { count = n; }
    Task Wait() { co_await seconds(0.05); }
    COMPONENT(FuzzCell)
};
struct FuzzRoot : Component {
    Wired<FuzzCell> cell;
    Template<FuzzCell> row;
    void OnClickOk() {}
    // The sample's Start state calls this, and Last leads back to Start, so each round can put one
    // more copy of the row below this object.
    void Init() { createObject(&row.seed(*this), &gameObject()); }
    COMPONENT(FuzzRoot)
};
FIELDS(FuzzCell, part, label, other, pitch, tint, curve, count)
CALLABLE(FuzzCell, OnClick, OnClickOk, Take, Wait)
FIELDS(FuzzRoot, cell, row)
CALLABLE(FuzzRoot, Init, OnClickOk)

static const std::string sample = R"(FuzzRoot Panel depth=3 clipping=SoftClip 1024x576
  scroll Panel ScrollView 0,0 400x300
    grid Grid 10,20
      a FuzzCell Sprite spriteName=x 5,6 60x20 rotation=30 scale=2 other=b pitch=1,2 curve=0,0/1,1
      b FuzzCell Label "text" fontSize=20 overflow=Grow off
  ok Button Collider 3,4 "OK" -> OnClickOk
  swing PositionTween to=5,6 duration=0.1 style=PingPong ease=OutBack
  sparks ParticleSystem rate=20 lifetimeMost=0.2
  clips
    in 0.2 Loop
      ok position 0 1,2 0.1 3,4
      ok alpha 0 0 0.2 1
      b Label.text 0 "a" 0.1 "b"
      0.1 Take 3
graph
  int n = 2, text which = in, object Other
  any: GO > Run
  Start: Init; play in; FINISHED > Run
  Run: set n 3; when n 3 NEXT; hide ok; wait 0.05; a.Take n; NEXT > Last
  Last: a.Wait; show a; FINISHED > Start
)";

// The sample with pieces of itself copied, cut and overwritten as the input says.
static std::string changed(std::string_view edits) {
    // Four bytes make one edit: two for the place, one for the source, one for kind and length.
    // The bytes 1, 0, 2, 100 give place 256, source 14 and length 100 % 32 = 4, and as 100 lies
    // between 96 and 192, four characters are copied from 14 to 256.
    auto text = sample;
    // Erasing can empty the text, and the remainders below would then divide by zero. Up to three
    // bytes at the end are ignored.
    while (edits.size() >= 4 && !text.empty()) {
        auto number = [&](size_t i) { return size_t(static_cast<uint8_t>(edits[i])); };
        auto at = (number(0) * 256 + number(1)) % text.size(), from = number(2) * 7 % text.size(),
             length = number(3) % 32;
        if (number(3) < 96)
            text.erase(at, length);
        else if (number(3) < 192)
            text.insert(at, std::string(text, from, length));
        else
            text[at] = edits[2];
        edits.remove_prefix(4);
    }
    return text;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    std::string_view input(reinterpret_cast<const char*>(data), size);
    if (input.empty()) return 0;
    layoutText = [](auto&) { return std::string(); };
    // The lowest bit of the first byte chooses: odd edits the sample, even takes the remaining
    // bytes as the layout itself.
    auto text = input[0] % 2 ? changed(input.substr(1)) : std::string(input.substr(1));
    auto& root = world().addRoot(&buildTree(readLayout(text, "fuzz"), "fuzz"));
    // Four frames make 0.12 seconds, enough for the sample's waits of 0.05 to end.
    for (int32_t i = 0; i < 4; ++i) world().frame(0.03);
    // What was written from a running tree must be readable too. The second tree hangs below the
    // first, so it goes with it.
    buildTree(readLayout(writeLayout(root), "again"), "again").parent(&root);
    copy(*buildTemplate(text, "template"), &root);
    root.broadcast("OnClick");
    for (int32_t i = 0; i < 3; ++i) world().frame(0.03);
    world().clear();
    Resources::releaseUnused();
    return 0;
}
