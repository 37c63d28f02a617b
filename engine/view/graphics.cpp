/*
 * Draws pictures with OpenGL ES 3 and shows them in an SDL window. open() makes the contexts, the
 * built-in programs and the buffers, and has to come before any drawing. draw() compares a picture
 * with the last one and skips it if nothing changed; otherwise drawPasses() uploads it and issues
 * its calls pass by pass, with the camera's effects after each, and show() swaps the window.
 * Programs are linked at first use and kept by their source. Through callAside() other threads can
 * work in a second context that shares objects with the first, and fences hold later drawing back
 * until that work is done.
 */
#include "engine/view/graphics.h"
#include "engine/core/free_memory.h"
#include "engine/core/log.h"
#include "engine/view/camera.h"
#include "engine/view/canvas.h"
#include "engine/view/label.h"
#include "engine/view/renderer.h"
#include "engine/view/screen.h"
#include "engine/view/texture_stream.h"
#include <SDL.h>
#include <ctime>
#include <epoxy/gl.h>

namespace engine {
Graphics& graphics() {
    static auto g = new Graphics; // outlives every texture
    return *g;
}
// The vectors keep their capacity, so filling a picture of similar size again needs no new memory.
void Picture::clear() {
    vertices.clear();
    indices.clear();
    calls.clear();
    passes.clear();
    objects.clear();
    isAlwaysDrawn = false;
}

// ---- letters
namespace {
// The atlas of letters as a texture. Whoever asks for its handle brings it up to date first, so
// changed rows reach OpenGL before a draw samples them.
class GlyphTexture : public Texture {
public:
    GlyphTexture() : Texture(1, 1) { name("letters"); }
    uint32_t handle() override {
        auto& atlas = glyphAtlas();
        // Storage from glTexStorage2D can't be resized, so an atlas of another size needs a new
        // texture.
        if (hasHandle() && atlas.size() != width_) {
            glDeleteTextures(1, &id_);
            id_ = 0;
        }
        auto rows = atlas.takeChangedRows();
        if (!id_) {
            width_ = height_ = atlas.size();
            // A new texture holds nothing yet, so every row has to be sent, whatever the atlas
            // reported as changed.
            rows = {0, height_};
            glGenTextures(1, &id_);
            applySettings();
            glTexStorage2D(GL_TEXTURE_2D, 1, GL_R8, width_, height_);
            // The atlas has one byte per pixel. Reading it into all four channels makes it
            // premultiplied white: a byte of 128 is sampled as about 0.5 in red, green, blue and
            // alpha, and the tint then colours it.
            for (auto channel :
                 {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
                glTexParameteri(GL_TEXTURE_2D, GLenum(channel), GL_RED);
        }
        if (rows.last > rows.first && atlas.pixels()) {
            auto alone = graphics().drawAlone();
            glBindTexture(GL_TEXTURE_2D, id_);
            // Whole rows are sent, as the atlas stores them without gaps: rows 10 to 14 of one
            // 1024 wide are four rows from byte 10240 on.
            glTexSubImage2D(GL_TEXTURE_2D, 0, 0, rows.first, width_, rows.last - rows.first, GL_RED, GL_UNSIGNED_BYTE,
                            atlas.pixels() + rows.first * width_);
        }
        return id_;
    }
};
}
Texture& glyphTexture() {
    static Ptr<Texture> texture;
    if (!texture) texture = new GlyphTexture;
    return *texture;
}

// ---- programs
// `highp` throughout: with `mediump` a software renderer converts to and from half floats, at three times the cost.
static constexpr const char* vertexSource = R"(#version 300 es
layout(location = 0) in vec3 place;
layout(location = 1) in vec2 texturePlace;
layout(location = 2) in vec4 colour;
uniform mat4 toScreen;
out vec2 uv;
out vec4 tint;
out vec3 world;
void main() {
    uv = texturePlace;
    tint = colour;
    world = place;
    gl_Position = toScreen * vec4(place, 1.0);
})";
static constexpr const char* plainSource = R"(#version 300 es
precision highp float;
in vec4 tint;
out vec4 result;
void main() { result = tint; })";
static constexpr const char* texturedSource = R"(#version 300 es
precision highp float;
in vec2 uv;
in vec4 tint;
uniform highp sampler2D _MainTex;
out vec4 result;
void main() { result = texture(_MainTex, uv) * tint; })";
// Discarded pixels don't reach the stencil, so a mask covers only what is at least half opaque.
// The result of zero leaves the picture unchanged under normal blending.
static constexpr const char* maskingSource = R"(#version 300 es
precision highp float;
in vec2 uv;
in vec4 tint;
uniform highp sampler2D _MainTex;
out vec4 result;
void main() {
    if (texture(_MainTex, uv).a < 0.5) discard;
    result = vec4(0.0);
})";

struct Graphics::Program {
    uint32_t id = 0;
    struct Uniform {
        int32_t location, type, count;
        Property property;
        int32_t scaleAndOffset; // of a texture's places
        int32_t unit;
    };
    std::vector<Uniform> uniforms;
    // A location of -1 means that the program has no such uniform; OpenGL ignores values set
    // there. `units` is the number of texture units that its properties take.
    int32_t toScreen = -1, toObject = -1, texel = -1, sceneDepth = -1, lens = -1, units = 0;
    // Index of the pass whose matrix toScreen holds at the moment, or -1 if it has to be set
    // again.
    int64_t matrixOf = -1;
};

// Programs are kept by their fragment source, as the vertex shader is the same for all; `key`
// serves only the error message. Each is held through a pointer, so references to it stay valid
// when the map grows.
Graphics::Program& Graphics::link(const std::string& key, const std::string& fragment) {
    auto& slot = programs_[fragment];
    if (slot) return *slot;
    slot = std::make_unique<Program>();
    auto& program = *slot;
    // Starts the count in show() again, which releases the compiler after a while without new
    // programs.
    picturesSinceLink_ = 0;
    program.id = glCreateProgram();
    std::string problems;
    for (auto [kind, source] :
         {std::pair(GL_VERTEX_SHADER, vertexSource), std::pair(GL_FRAGMENT_SHADER, fragment.c_str())}) {
        uint32_t shader = glCreateShader(GLenum(kind));
        glShaderSource(shader, 1, &source, nullptr);
        glCompileShader(shader);
        char text[2000] = "";
        glGetShaderInfoLog(shader, sizeof text, nullptr, text);
        problems += text;
        glAttachShader(program.id, shader);
        // The shader is only marked for deletion here; it lives on as long as it is attached to
        // the program.
        glDeleteShader(shader);
    }
    glLinkProgram(program.id);
    int32_t isLinked = 0, count = 0;
    glGetProgramiv(program.id, GL_LINK_STATUS, &isLinked);
    if (!isLinked) {
        log::error("the shader " + key + " doesn't compile: " + problems);
        // A shader that fails draws like a plain textured one instead of ending the program. The
        // uniforms below are then looked up in that replacement.
        program.id = textured_ ? textured_->id : 0;
    }
    glUseProgram(program.id);
    program.toScreen = glGetUniformLocation(program.id, "toScreen");
    program.toObject = glGetUniformLocation(program.id, "toObject");
    program.texel = glGetUniformLocation(program.id, "texel");
    program.sceneDepth = glGetUniformLocation(program.id, "sceneDepth");
    program.lens = glGetUniformLocation(program.id, "lens");
    glGetProgramiv(program.id, GL_ACTIVE_UNIFORMS, &count);
    int32_t unit = 0;
    for (int32_t i = 0; i < count; ++i) {
        char name[100];
        int32_t length, size;
        GLenum type;
        glGetActiveUniform(program.id, uint32_t(i), sizeof name, &length, &size, &type, name);
        std::string_view plain(name, size_t(length));
        plain = plain.substr(0, plain.find('['));
        // Only names with a leading underscore are properties of a material; toScreen, lens and
        // the like are set by hand. An array is reported as "_Name[0]", so the bracket is cut off.
        // The "_ST" vectors are set along with their texture.
        if (!plain.starts_with('_') || plain.ends_with("_ST")) continue;
        auto settings = glGetUniformLocation(program.id, (std::string(plain) + "_ST").c_str());
        bool isTexture = type == GL_SAMPLER_2D;
        auto location = glGetUniformLocation(program.id, name);
        // A sampler keeps its unit for good, so apply() only has to bind textures. Two samplers
        // take units 0 and 1, and unit 2 is the first one free for the depth that copy() adds.
        if (isTexture) glUniform1i(location, unit);
        program.uniforms.push_back({location, int32_t(type), size, Property(plain), settings, isTexture ? unit++ : 0});
    }
    program.units = unit;
    return program;
}

Graphics::Program& Graphics::programFor(const Material* material, int32_t pass) {
    auto shader = material ? material->shader() : nullptr;
    if (!shader) return *textured_;
    // Pass 0 of a shader "A" with the keywords X and Y is known as "A#0 X Y". Names with the same
    // source share one program, and a known name saves fetching the source again.
    std::string key = shader->name() + "#" + std::to_string(pass);
    for (auto& keyword : material->keywords()) key += " " + keyword;
    auto& known = named_[key]; // many names stand for one program
    if (!known) known = &link(key, shader->fragmentSource(pass, material->keywords()));
    return *known;
}

// A value comes from the material, else from the globals, else from the shader's standard. The
// program has to be in use already, since glUniform calls go to the current one.
void Graphics::apply(Program& program, const Material* material, Texture* texture) {
    for (auto& uniform : program.uniforms) {
        auto value = material ? material->find(uniform.property) : nullptr;
        if (!value) value = Material::globals().find(uniform.property);
        if (uniform.type == int32_t(GL_SAMPLER_2D)) {
            auto picture = std::get_if<Material::Picture>(value);
            bool isMain = uniform.property == Material::MainTexture;
            // The texture of the draw call goes before the material's main texture, so one
            // material can serve many pictures. White stands in where there is none and leaves a
            // tint as it is.
            auto shown = isMain && texture             ? texture
                         : picture && picture->texture ? picture->texture.get()
                                                       : &Texture::white();
            // The unit is chosen before handle(), which may bind a texture to upload it, as the
            // letters do; otherwise that would replace the texture of the unit before.
            glActiveTexture(GLenum(GL_TEXTURE0 + uniform.unit));
            auto id = shown->handle();
            glBindTexture(GL_TEXTURE_2D, id);
            if (uniform.scaleAndOffset < 0) continue;
            auto scale = picture ? picture->scale : Vec2(1), offset = picture ? picture->offset : Vec2(0);
            glUniform4f(uniform.scaleAndOffset, scale.x, scale.y, offset.x, offset.y);
            continue;
        }
        if (auto m = std::get_if<Matrix>(value)) {
            glUniformMatrix4fv(uniform.location, 1, false, &(*m)[0][0]);
            continue;
        }
        if (auto list = std::get_if<std::vector<float>>(value)) {
            // A list longer than the shader's array is cut to it; of a shorter one, the remaining
            // elements keep their old values.
            glUniform1fv(uniform.location, std::min(uniform.count, int32_t(list->size())), list->data());
            continue;
        }
        glm::vec4 v(0);
        if (auto n = std::get_if<float>(value))
            v.x = *n;
        else if (auto four = std::get_if<glm::vec4>(value))
            v = *four;
        else if (material && !value)
            v = material->vector(uniform.property); // the shader's standard
        switch (uniform.type) {
        case GL_FLOAT: glUniform1f(uniform.location, v.x); break;
        case GL_INT:
        case GL_BOOL: glUniform1i(uniform.location, int32_t(v.x)); break;
        case GL_FLOAT_VEC2: glUniform2f(uniform.location, v.x, v.y); break;
        case GL_FLOAT_VEC3: glUniform3f(uniform.location, v.x, v.y, v.z); break;
        case GL_FLOAT_VEC4: glUniform4f(uniform.location, v.x, v.y, v.z, v.w); break;
        case GL_FLOAT_MAT4: {
            // Reached only when no matrix was found above: the identity leaves places as they are.
            Matrix one(1);
            glUniformMatrix4fv(uniform.location, 1, false, &one[0][0]);
            break;
        }
        }
    }
    glActiveTexture(GL_TEXTURE0);
}

// ---- the window
void Graphics::open(int32_t width, int32_t height, const std::string& title) {
    if (context_) return;
    // Keeps SDL from catching interrupt and termination signals and turning them into quit events.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO)) throw std::runtime_error(std::string("no window: ") + SDL_GetError());
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    // The masks of call() need the stencil buffer.
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                               SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    if (window_) context_ = SDL_GL_CreateContext(window_);
    if (!context_) throw std::runtime_error(std::string("no OpenGL ES 3: ") + SDL_GetError());
    Screen::size(width, height);
    openAside();

    // These come before any shader of a material, since link() falls back on textured_.
    plain_ = &link("plain", plainSource);
    textured_ = &link("textured", texturedSource);
    masking_ = &link("masking", maskingSource);
    glGenVertexArrays(1, &vertexArray_);
    glBindVertexArray(vertexArray_);
    glGenBuffers(1, &vertexBuffer_);
    glGenBuffers(1, &indexBuffer_);
    // The vertex array remembers this binding. The vertex buffer has to be bound before the
    // pointers below, as each of them records the buffer that is current.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
    auto at = [](size_t offset) { return reinterpret_cast<void*>(offset); };
    glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Vertex), at(offsetof(Vertex, place)));
    glVertexAttribPointer(1, 2, GL_FLOAT, false, sizeof(Vertex), at(offsetof(Vertex, uv)));
    // Normalised: the bytes 0 to 255 arrive in the shader as 0 to 1.
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), at(offsetof(Vertex, colour)));
    for (uint32_t i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
    // Rows are packed without padding. The default alignment of 4 would misread one-byte pixels
    // whenever the width isn't a multiple of four.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glEnable(GL_BLEND);
    // Nothing has been drawn in this window yet, so the first picture must not be skipped, even if
    // it equals the last one of an earlier window.
    isStale_ = true;
}
void Graphics::openAside() {
    std::lock_guard lock(aside_);
    ++windowNumber_;
    hiddenWindow_ = SDL_CreateWindow("", 0, 0, 1, 1, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
    // Sharing refers to the context that is current at creation, here the main one. The attribute
    // is reset afterwards so that later contexts don't share by accident.
    SDL_GL_SetAttribute(SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 1);
    if (hiddenWindow_) secondContext_ = SDL_GL_CreateContext(hiddenWindow_);
    SDL_GL_SetAttribute(SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 0);
    if (!secondContext_) throw std::runtime_error(std::string("no second OpenGL context: ") + SDL_GetError());
    // Creating the second context made it current, so the main one has to be put back before this
    // thread draws.
    SDL_GL_MakeCurrent(window_, context_);
    auto renderer = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    isSoftware_ = renderer && std::string_view(renderer).find("llvmpipe") != std::string_view::npos;
}
// With the software renderer drawing and work aside take turns; otherwise the lock is empty and
// both go on at once. The caller has to keep the result in a variable while it draws. The mutex is
// recursive because calls nest: the letters' handle() asks for it again within drawPasses().
std::unique_lock<std::recursive_mutex> Graphics::drawAlone() {
    return isSoftware_ ? std::unique_lock(aside_) : std::unique_lock<std::recursive_mutex>();
}
// Runs work in the second context on the calling thread, one caller at a time. The result is the
// number of the window it was done for, or 0 if the context is missing or can't be made current;
// then the work hasn't run.
uint32_t Graphics::callAside(const std::function<void()>& work) {
    std::lock_guard lock(aside_);
    if (!secondContext_ || SDL_GL_MakeCurrent(hiddenWindow_, secondContext_)) return 0;
    work();
    {
        std::lock_guard alone(fences_);
        doneAside_.push_back(glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0));
    }
    // Without a flush the fence might never reach the GPU, and the main context would wait for it
    // in vain.
    glFlush();
    // A context can be current on one thread only, so it is let go for the next caller.
    SDL_GL_MakeCurrent(hiddenWindow_, nullptr);
    SDL_TLSCleanup(); // what SDL remembers of a thread that it didn't start
    return windowNumber_;
}
// glWaitSync holds back the GPU and not this thread: commands issued from here on run after the
// work that was finished aside.
void Graphics::queueBehindAside() {
    std::lock_guard lock(fences_);
    for (auto fence : std::exchange(doneAside_, {})) {
        glWaitSync(static_cast<GLsync>(fence), 0, GL_TIMEOUT_IGNORED);
        glDeleteSync(static_cast<GLsync>(fence));
    }
}
void Graphics::close() {
    if (!context_) return;
    // Waits for work that is under way aside. Later callers find no second context and get 0.
    std::lock_guard lock(aside_);
    SDL_GL_DeleteContext(std::exchange(secondContext_, nullptr));
    SDL_DestroyWindow(std::exchange(hiddenWindow_, nullptr));
    // The names point into programs_, so both are emptied together.
    named_.clear();
    programs_.clear();
    onItsWay_ = nullptr;
    doneAside_.clear();
    SDL_GL_DeleteContext(context_);
    SDL_DestroyWindow(window_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    context_ = nullptr;
    window_ = nullptr;
}
// Counts only what the calling thread computes; time asleep in a wait and the work of other
// threads don't appear.
static double processorTime() {
    timespec t;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &t);
    return double(t.tv_sec) + double(t.tv_nsec) / 1e9;
}
bool Graphics::show() {
    // Each drawn picture is swapped once: draw() clears isShown_, and a second call before the
    // next picture returns false.
    if (!context_ || std::exchange(isShown_, true)) return false;
    // Its destructor adds the time on leaving the function, so the swap and the wait for the
    // previous picture are both included.
    struct Inside {
        double& sum;
        double start = processorTime();
        ~Inside() { sum += processorTime() - start; }
    } inside{secondsInside_};
    {
        auto alone = drawAlone();
        SDL_GL_SwapWindow(window_);
    }
    // Equality makes this happen once, at the 120th shown picture after the last link, and not at
    // each one after it.
    if (++picturesSinceLink_ == 120) { // a screen that stands has no use for the compiler
        glReleaseShaderCompiler();
        giveBackFreeMemory();
    }
    // Without a display nothing else would wait for pictures, and what they are drawn from would pile up.
    auto last = std::exchange(onItsWay_, glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0));
    glFlush();
    if (last) {
        // Waits for the picture before this one, for at most a second (the limit is in
        // nanoseconds). So the GPU can still work on the newest while the next is prepared.
        glClientWaitSync(static_cast<GLsync>(last), 0, 1'000'000'000);
        glDeleteSync(static_cast<GLsync>(last));
    }
    return true;
}

// ---- pictures
template<class T> static bool isSame(const std::vector<T>& a, const std::vector<T>& b) {
    // Compares raw bytes. Empty vectors are left out, as their data may be null, which memcmp
    // doesn't allow.
    return a.size() == b.size() && (a.empty() || !std::memcmp(a.data(), b.data(), a.size() * sizeof(T)));
}

bool Graphics::draw(Picture& picture) {
    if (!context_) return false;
    auto globals = Material::globals().version();
    // Equal contents aren't enough to skip a picture: the globals of the shaders aren't part of
    // it, so their version is compared too. The vectors are compared last, and the first
    // difference ends the comparison.
    bool isNew = isStale_ || picture.isAlwaysDrawn || std::exchange(lastGlobals_, globals) != globals ||
                 !isSame(picture.passes, last_.passes) || !isSame(picture.calls, last_.calls) ||
                 !isSame(picture.vertices, last_.vertices) || !isSame(picture.indices, last_.indices) ||
                 !isSame(picture.objects, last_.objects);
    // isShown_ stays as it is, so show() has nothing to swap for a picture that was shown already.
    if (!isNew) return false;
    isStale_ = isShown_ = false;
    drawPasses(picture);
    // Keeps the picture for the next comparison without copying it. The caller gets the old
    // vectors back, with old contents, and has to clear them before filling them again.
    std::swap(picture, last_);
    return true;
}
void Graphics::upload(const Picture& picture) {
    glBindVertexArray(vertexArray_);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(picture.vertices.size() * sizeof(Vertex)), picture.vertices.data(),
                 GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(picture.indices.size() * 4), picture.indices.data(),
                 GL_STREAM_DRAW);
}
void Graphics::bindTarget(RenderTexture* target) {
    // Framebuffer 0 is the window's own.
    glBindFramebuffer(GL_FRAMEBUFFER, target ? target->framebuffer() : 0);
}

void Graphics::drawPasses(Picture& picture, size_t first) {
    if (!context_) return;
    double start = processorTime();
    // Textures whose pixels have just arrived are handed to OpenGL here; those on their way bring another picture.
    TextureStream::get().beginPicture();
    for (auto& call : picture.calls) eachPicture(call.texture, call.material, [](auto& shown) { shown.handle(); });
    TextureStream::get().awaitSmall();
    auto alone = drawAlone();
    queueBehindAside();
    upload(picture);
    // Pass numbers start again with each picture, so a matrix left by the last one must not pass
    // for a current one.
    for (auto& [key, program] : programs_) program->matrixOf = -1;
    // Passes before `first` are skipped, but the upload covers the whole picture, since calls
    // refer to places in the complete buffers.
    for (size_t i = first; i < picture.passes.size(); ++i) {
        auto& pass = picture.passes[i];
        auto clear = Camera::Clear(pass.clear);
        bindTarget(pass.target);
        glViewport(pass.left, pass.bottom, pass.width, pass.height);
        // glClear leaves the depth alone while writing to it is switched off.
        glDepthMask(true);
        uint32_t cleared =
            (clear == Camera::Clear::Colour ? GL_COLOR_BUFFER_BIT : 0u) |
            (pass.usesDepth && clear != Camera::Clear::Nothing ? GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT : 0u);
        if (cleared) {
            // glClear ignores the viewport. Without the scissor, a camera that fills half the
            // window would wipe the other half as well.
            glEnable(GL_SCISSOR_TEST);
            glScissor(pass.left, pass.bottom, pass.width, pass.height);
            auto b = pass.background.premultiplied();
            glClearColor(float(b.r) / 255, float(b.g) / 255, float(b.b) / 255, float(b.a) / 255);
            glClear(cleared);
            glDisable(GL_SCISSOR_TEST);
        }
        for (uint32_t c = pass.firstCall; c < pass.firstCall + pass.callCount; ++c)
            call(picture, picture.calls[c], pass);
        if (!pass.camera) continue;
        // The clock stops here because effects and callbacks run code outside OpenGL, while
        // runEffects() and copy() add their own share; it would count twice otherwise.
        secondsInside_ += processorTime() - start;
        runEffects(pass);
        // Goes through a copy, so a callback may add or remove entries of the camera's list.
        for (auto& after : std::vector(pass.camera->afterDraw)) after(*pass.camera);
        upload(picture); // they may have drawn something themselves
        start = processorTime();
    }
    bindTarget(nullptr);
    secondsInside_ += processorTime() - start;
}

// Each effect sees the whole picture so far, with what cameras before this one drew.
void Graphics::runEffects(const CameraPass& pass) {
    auto effects = pass.camera->effects;
    if (effects.empty()) return;
    double start = processorTime();
    auto source = RenderTexture::temporary(pass.width, pass.height);
    auto to = source->framebuffer(); // first: a new one binds itself
    glBindFramebuffer(GL_READ_FRAMEBUFFER, pass.target ? pass.target->framebuffer() : 0);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    // Moves the camera's part of the target to the corner of a texture of just that size. Depth
    // and stencil can only be copied with GL_NEAREST.
    glBlitFramebuffer(pass.left, pass.bottom, pass.left + pass.width, pass.bottom + pass.height, 0, 0, pass.width,
                      pass.height, GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT, GL_NEAREST);
    secondsInside_ += processorTime() - start;
    // copy() hands this depth and the camera's range to effects whose shader asks for them.
    sceneDepth_ = source->depthHandle();
    lens_ = {pass.camera->nearest(), pass.camera->farthest()};
    // The effects form a chain. With two of them, the first draws from the source into a temporary
    // texture, and the second from there into the pass's own target. Each input is released as
    // soon as it has been used.
    for (size_t i = 0; i < effects.size(); ++i) {
        auto next = i + 1 < effects.size() ? RenderTexture::temporary(pass.width, pass.height) : Ptr<RenderTexture>();
        effects[i](*source, next ? next.get() : pass.target);
        RenderTexture::release(source);
        source = next;
    }
    sceneDepth_ = 0;
}

void Graphics::call(const Picture& picture, const DrawCall& call, const CameraPass& pass) {
    auto mask = Renderer::Mask(call.mask);
    auto shader = call.material ? call.material->shader() : nullptr;
    if (call.texture && !call.texture->handle()) return; // still on its way
    auto& program = mask == Renderer::Mask::Write ? *masking_
                    : shader                      ? programFor(call.material, 0)
                    : call.texture                ? *textured_
                                                  : *plain_;
    glUseProgram(program.id);
    int64_t passNumber = &pass - picture.passes.data();
    // Calls of one pass that share a program set the matrix once: ten in a row with the same
    // program send it only for the first.
    if (program.matrixOf != passNumber) {
        glUniformMatrix4fv(program.toScreen, 1, false, &pass.toScreen[0][0]);
        program.matrixOf = passNumber;
    }
    if (program.toObject >= 0) {
        // Without a matrix of its own, an object's vertices are already in the world.
        auto own = call.object >= 0 ? picture.objects[size_t(call.object)] : Matrix(1);
        glUniformMatrix4fv(program.toObject, 1, false, &own[0][0]);
    }
    if (shader && mask != Renderer::Mask::Write)
        apply(program, call.material, call.texture);
    else if (call.texture)
        glBindTexture(GL_TEXTURE_2D, call.texture->handle());

    // Colours are premultiplied, so the source isn't multiplied by its alpha again. Multiply gives
    // source * target + target * (1 - alpha): an opaque 0.5 over 0.8 gives 0.4, and a transparent
    // pixel leaves 0.8.
    switch (shader ? shader->blend() : Blend::Normal) {
    case Blend::Normal: glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA); break;
    case Blend::Add: glBlendFunc(GL_ONE, GL_ONE); break;
    case Blend::Multiply: glBlendFunc(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA); break;
    case Blend::Opaque: glBlendFunc(GL_ONE, GL_ZERO); break;
    }
    bool usesDepth = pass.usesDepth && shader && shader->usesDepth();
    (usesDepth ? glEnable : glDisable)(GL_DEPTH_TEST);
    static const Property Stencil("_StencilComp");
    // A mask given by the call goes first; the material's property counts only when there is none.
    if (mask == Renderer::Mask::None && shader && shader->has(Stencil)) {
        auto code = call.material->whole(Stencil);
        mask = code == 4 ? Renderer::Mask::Inside : code == 5 ? Renderer::Mask::Outside : mask;
    }
    if (mask == Renderer::Mask::None) {
        glDisable(GL_STENCIL_TEST);
    } else {
        bool writes = mask == Renderer::Mask::Write;
        glEnable(GL_STENCIL_TEST);
        // A mask writes 1 wherever its pixels are kept. Inside then draws where the stencil holds
        // 1, and Outside where it doesn't.
        glStencilFunc(writes ? GL_ALWAYS : mask == Renderer::Mask::Inside ? GL_EQUAL : GL_NOTEQUAL, 1, 255);
        glStencilOp(GL_KEEP, GL_KEEP, writes ? GL_REPLACE : GL_KEEP);
    }
    // The offset is in bytes, and each index takes four: firstIndex 6 starts at byte 24.
    glDrawElements(GL_TRIANGLES, int32_t(call.indexCount), GL_UNSIGNED_INT,
                   reinterpret_cast<void*>(size_t(call.firstIndex) * 4));
}

// Sends one draw with this material and texture through the usual path, so the program is linked
// and the texture asked for before a real picture needs them. All three corners lie in one place,
// so the triangle covers no pixel.
void Graphics::prepare(Material& material, Texture& texture) {
    Picture picture;
    picture.vertices.resize(3); // in one place
    picture.indices = {0, 1, 2};
    picture.calls = {{.texture = &texture, .material = &material, .indexCount = 3, .object = -1}};
    picture.passes = {
        {.width = 1, .height = 1, .clear = uint32_t(Camera::Clear::Nothing), .callCount = 1, .usesDepth = 1}};
    picture.passes[0].toScreen = Matrix(1);
    drawPasses(picture);
}

// ---- whole pictures
void Graphics::copy(Texture* source, RenderTexture* destination, Material* material, int32_t pass) {
    if (!context_ || !source) return;
    if (!source->handle()) return;
    double start = processorTime();
    auto alone = drawAlone();
    queueBehindAside();
    // The corners are already in the range of the screen, -1 to 1, so the identity serves as
    // toScreen. The empty colour is Tint's default, white.
    static const Vertex corners[] = {
        {{-1, -1, 0}, {0, 0}, {}}, {{1, -1, 0}, {1, 0}, {}}, {{1, 1, 0}, {1, 1}, {}}, {{-1, 1, 0}, {0, 1}, {}}};
    static const uint32_t order[] = {0, 1, 2, 0, 2, 3};
    glBindVertexArray(vertexArray_);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
    glBufferData(GL_ARRAY_BUFFER, sizeof corners, corners, GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, sizeof order, order, GL_STREAM_DRAW);
    bindTarget(destination);
    glViewport(0, 0, destination ? destination->width() : Screen::width(),
               destination ? destination->height() : Screen::height());
    auto& program = programFor(material, pass);
    glUseProgram(program.id);
    Matrix one(1);
    glUniformMatrix4fv(program.toScreen, 1, false, &one[0][0]);
    // The identity has replaced the matrix of a camera, so call() has to set its own again.
    program.matrixOf = -1;
    // The size of one pixel in texture places, for shaders that read neighbours: 1/1024 across for
    // a width of 1024.
    if (program.texel >= 0) glUniform2f(program.texel, 1 / float(source->width()), 1 / float(source->height()));
    if (material)
        apply(program, material, source);
    else
        glBindTexture(GL_TEXTURE_2D, source->handle());
    if (program.sceneDepth >= 0) {
        // The first unit after those of the material's own textures, so none of them is displaced.
        // Outside an effect, white takes the place of the depth.
        glUniform1i(program.sceneDepth, program.units);
        glActiveTexture(GLenum(GL_TEXTURE0 + program.units));
        glBindTexture(GL_TEXTURE_2D, sceneDepth_ ? sceneDepth_ : Texture::white().handle());
        glActiveTexture(GL_TEXTURE0);
    }
    if (program.lens >= 0) glUniform2f(program.lens, lens_.x, lens_.y);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_STENCIL_TEST);
    // The result replaces what was there, alpha included, instead of blending with it.
    glBlendFunc(GL_ONE, GL_ZERO);
    glDrawElements(GL_TRIANGLES, 6, GL_UNSIGNED_INT, nullptr);
    bindTarget(nullptr);
    secondsInside_ += processorTime() - start;
}

Pixels Graphics::read(RenderTexture* texture) {
    Pixels out{texture ? texture->width() : Screen::width(), texture ? texture->height() : Screen::height(), {}};
    out.rgba.resize(size_t(out.width) * size_t(out.height) * 4);
    // Without a window the pixels have the right size but are all zero.
    if (!context_) return out;
    if (!texture && isShown_) { // a shown picture may be gone
        // After a swap the contents of the back buffer are undefined, so the picture is drawn
        // again before it is read.
        redraw();
        Canvas::shared().draw();
    }
    auto alone = drawAlone();
    bindTarget(texture);
    glReadPixels(0, 0, out.width, out.height, GL_RGBA, GL_UNSIGNED_BYTE, out.rgba.data());
    bindTarget(nullptr);
    for (size_t i = 0; i < out.rgba.size(); i += 4) {
        auto& alpha = out.rgba[i + 3];
        // The window counts as opaque, whatever alpha blending has left in it, so its colours skip
        // the division below.
        if (!texture) alpha = 255;
        if (alpha == 0 || alpha == 255) continue;
        // Undoes the premultiplication: 64 at an alpha of 128 becomes 127. The limit of 255
        // catches colours brighter than their alpha, which additive blending can produce.
        for (size_t c = 0; c < 3; ++c) out.rgba[i + c] = uint8_t(std::min(255, out.rgba[i + c] * 255 / alpha));
    }
    return out;
}
Ptr<Texture> Graphics::capture() { return Texture::fromPixels(read(nullptr), "screen"); }
}
