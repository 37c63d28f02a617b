#pragma once
// Scenes and templates as text, one line per object:
//
//     name  Class  x,y  WxH  off  "text"  field=value  -> Operation
//
// Only the name must be there, the rest in any order. A name that is a class stands for an object with it. In place of
// "text", words=KEY names a text that is kept elsewhere, so that it can change (wordsOf, view/label.h). Besides the
// fields of its classes an object takes rotation= (degrees), scale= and layer=, which those below it share.
// like=CommonUI/Notice gives it the tree of that built-in layout, to which its own line and children add. "graph"
// starts the state machine of the object that it is indented under, "clips" what its clip player plays; at the left
// edge they are the root's.
//
// Reading never fails. What cannot be understood is reported with file and line and left out; what the components need
// and the text leaves out is made, and told in one line per tree.
//
// How fields are filled: FIELDS lists exactly what a layout may set. A Wired<T> takes what the layout names; else the
// nearest object below that is named like the field, not looking inside another of the game's own components; for a
// class marked onePerScene, the scene's one; for a state machine or another of the game's own classes, the nearest
// above; else a new child named after the field. A Ptr stays empty when the layout neither names something nor has an
// object of that name below; "field=none" leaves either empty. Operations named OnClick… that nothing names go to the
// button whose field has the same stem, else to a new button with that word on it;
// without=OnClickHelp,OnClickNext says which have none.
#include "engine/core/object.h"
#include "engine/scene/text_form.h"

namespace engine {
struct Node {
    struct Value {
        std::string field, text;
        bool isUsed = false;
    };
    std::string name, tap, text, file; // the file when it is another than the layout's own
    int32_t line = 0;
    std::vector<std::string> classes;
    std::vector<Value> values;
    Vec3 place{}, size{};
    bool isPlaced = false, isOff = false, isKey = false; // isKey: the text is another's key
    std::vector<Node> children;
    std::vector<TextLine> graph, clips;
};
struct Layout {
    std::string file;
    Node root;
};

Layout readLayout(std::string_view text, std::string file);
std::string writeLayout(GameObject& root); // in the form that is read

// A whole tree, bound, not shown yet: hand it to World::addRoot. The root takes the given name.
GameObject& buildTree(Layout layout, std::string name);

// For a component's build(): the parts that a built-in layout lists, below the object. Those that the object has
// already, by their names, stay. Gives the size of the whole.
Vec2 addParts(GameObject& object, const std::string& path);

// Where templates come from: the text of a built-in layout, or nothing.
extern std::function<std::string(const std::string& name)> layoutText;
}
