#pragma once
// The window and OpenGL ES 3 behind it. Nothing of either exists until open() is called, so that tests stay cheap.
//
// A picture is handed over as a whole. When it is the same as the last one, nothing is drawn: a resting screen is free.
#include "engine/view/geometry.h"
#include "engine/view/material.h"
#include <functional>
#include <mutex>

struct SDL_Window;

namespace engine {
class Camera;

struct DrawCall {
    Texture* texture;                         // nothing: only colours
    Material* material;                       // nothing: the plain program
    uint32_t textureVersion, materialVersion; // compared with the last picture's: only what changed is drawn anew
    uint32_t firstIndex, indexCount;
    int32_t object; // in Picture::objects, for shaders that ask for the object's own space; -1 for none
    uint32_t mask;  // Renderer::Mask
};
// What is seen with a texture and a material: that one may have further pictures, such as a mask.
template<class Visit> void eachPicture(Texture* texture, const Material* material, Visit visit) {
    if (texture) visit(*texture);
    auto shader = material ? material->shader() : nullptr;
    if (!shader) return;
    for (auto& input : shader->inputs()) {
        if (texture && input.property == Material::MainTexture) continue; // it takes that one's place
        auto further = std::get_if<Material::Picture>(material->find(input.property));
        if (further && further->texture) visit(*further->texture);
    }
}
struct CameraPass {
    RenderTexture* target;               // nothing: the screen
    Camera* camera;                      // when it wants to be told
    int32_t left, bottom, width, height; // pixels
    uint32_t clear;                      // Camera::Clear
    Tint background;
    uint32_t firstCall, callCount;
    uint32_t usesDepth, isMirrored;
    Matrix toScreen;
};
struct Picture {
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<DrawCall> calls;
    std::vector<CameraPass> passes;
    std::vector<Matrix> objects;
    bool isAlwaysDrawn = false; // somebody waits for its passes
    void clear();
};

class Graphics {
public:
    void open(int32_t width, int32_t height, const std::string& title); // throws when there is no OpenGL ES 3
    void close();
    bool isOpen() const { return context_; }
    uint32_t windowNumber() const { return windowNumber_; } // textures belong to the window they were made for
    SDL_Window* window() const { return window_; }

    bool draw(Picture& picture); // false when it was the same as the last; takes the picture's lists
    void drawPasses(Picture& picture, size_t first = 0); // at once, without comparing or showing
    void redraw() { isStale_ = true; }                   // the next picture is drawn in any case
    bool show();                                         // what was drawn since the last time; false: nothing was

    // Makes the material's program now, with all that OpenGL itself leaves to the first drawing; nothing is seen of it.
    void prepare(Material& material, Texture& texture);

    // Fills `destination` (nothing: the screen) with `source`, seen through one pass of a material.
    void copy(Texture* source, RenderTexture* destination, Material* material = nullptr, int32_t pass = 0);
    Pixels read(RenderTexture* texture); // nothing: the screen as it was last drawn
    Ptr<Texture> capture();              // a picture of the screen

    // For another thread, which hands pictures over with it: making room for a large one takes longer than a frame.
    // Answers the window's number; 0 when there is none, and then nothing was called.
    uint32_t callAside(const std::function<void()>& work);
    // Mesa's software renderer crashes when it draws while another context is used. There whoever draws holds this, and
    // the two take turns; elsewhere it is empty and nobody waits.
    std::unique_lock<std::recursive_mutex> drawAlone();

    double secondsInside() const { return secondsInside_; } // processor time spent in OpenGL's own calls

private:
    struct Program;
    void openAside();
    void queueBehindAside(); // what is drawn from here on sees all that the second context was asked for
    Program& programFor(const Material* material, int32_t pass);
    Program& link(const std::string& key, const std::string& fragment);
    void apply(Program& program, const Material* material, Texture* texture);
    void call(const Picture& picture, const DrawCall& call, const CameraPass& pass);
    void bindTarget(RenderTexture* target);
    void runEffects(const CameraPass& pass);
    void upload(const Picture& picture);

    SDL_Window* window_ = nullptr;
    void* context_ = nullptr;
    void* onItsWay_ = nullptr;           // OpenGL's mark behind the picture that was shown last
    std::recursive_mutex aside_;         // guards the second context, which shares the first one's textures
    SDL_Window* hiddenWindow_ = nullptr; // which it needs
    void* secondContext_ = nullptr;
    bool isSoftware_ = false;
    std::mutex fences_;
    std::vector<void*> doneAside_; // OpenGL's marks behind what the second context was asked for
    std::unordered_map<std::string, std::unique_ptr<Program>> programs_; // by their source
    std::unordered_map<std::string, Program*> named_;                    // by shader, pass and keywords
    Program *plain_ = nullptr, *textured_ = nullptr, *masking_ = nullptr;
    uint32_t vertexArray_ = 0, vertexBuffer_ = 0, indexBuffer_ = 0;
    Picture last_;
    uint32_t windowNumber_ = 0;
    uint32_t lastGlobals_ = 0;             // the version of the shared values that it was drawn with
    bool isStale_ = true, isShown_ = true; // shown: what was drawn last is no longer there to be read
    double secondsInside_ = 0;
    uint32_t picturesSinceLink_ = 0;
    uint32_t sceneDepth_ = 0; // of the camera whose effects run, and the nearest and farthest distance it sees
    Vec2 lens_{1, 1000};
};
Graphics& graphics();
}
