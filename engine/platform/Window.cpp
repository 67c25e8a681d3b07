#include <GLES2/gl2.h>
#include <SDL.h>
#include <malloc.h>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Notices.h"
#include "engine/base/Process.h"
#include "engine/platform/Application.h"
#include "engine/platform/Sound.h"
#include "engine/render/Renderer.h"
#include "engine/scene/EditBox.h"
#include "engine/scene/Stage.h"

namespace engine {

namespace {

constexpr int mouse = 0;  // as a finger; real ones count from 1

struct State {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    bool open = false;
    bool offscreen = false;
    bool closed = false;      // by the player
    bool background = false;  // nothing moves
    bool musicWaits = false;
    bool mouseDown = false;
    bool calm = false;
    float untouched = 0;      // seconds
    std::uint64_t shown = 0;  // the last frame that was drawn
    std::vector<std::optional<SDL_FingerID>> fingers;
    std::function<void()> resizeHandler;
    Application* application = nullptr;
    EditBox* edited = nullptr;  // whose keyboard is open; only compared
};

State& state() {
    static State one;
    return one;
}

// ---- Context

bool makeContext() {
    State& s = state();
    s.context = SDL_GL_CreateContext(s.window);
    if (!s.context) return false;
    if (!s.offscreen) SDL_GL_SetSwapInterval(1);
    Renderer::get().contextChanged(true);
    return true;
}

void showIcon(SDL_Window* window, const std::string& file) {
    Image image = Image::decode(Files::read(file));
    if (!image) return log("the window's icon \"%s\" is missing", file.c_str());
    SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormatFrom(image.pixels.data(), image.width, image.height, 32,
                                                           image.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(window, icon);
    SDL_FreeSurface(icon);
}

bool openWindow(const WindowOptions& options) {
    State& s = state();
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    // Else a phone that is held upright at the start keeps the game upright.
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
    // Nobody reads the events of a play: whoever ends it means it.
    if (options.offscreen) SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    const char* driver = SDL_GetCurrentVideoDriver();
    if (driver && options.offscreen != (std::strcmp(driver, "offscreen") == 0)) {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        driver = nullptr;
    }
    static bool driverLoaded = false;
    if (!driver) {
        driverLoaded = false;
        SDL_SetHint(SDL_HINT_VIDEODRIVER, options.offscreen ? "offscreen" : nullptr);
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
        // What SDL takes when there is nothing else, unless somebody wants just that.
        const bool invisible = std::strcmp(SDL_GetCurrentVideoDriver(), "offscreen") == 0;
        if (invisible && !options.offscreen && !std::getenv("SDL_VIDEODRIVER")) {
            SDL_QuitSubSystem(SDL_INIT_VIDEO);
            SDL_SetError("no display found");
            return false;
        }
    }
    for (const auto& [attribute, value] :
         std::initializer_list<std::pair<SDL_GLattr, int>>{{SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES},
                                                           {SDL_GL_CONTEXT_MAJOR_VERSION, 2},
                                                           {SDL_GL_CONTEXT_MINOR_VERSION, 0},
                                                           {SDL_GL_DEPTH_SIZE, 0},
                                                           {SDL_GL_STENCIL_SIZE, 0},
                                                           {SDL_GL_DOUBLEBUFFER, 1}})
        SDL_GL_SetAttribute(attribute, value);
    // Kept for the next window: loading the driver anew each time is slow, and leaves some of it behind.
    if (!driverLoaded) driverLoaded = SDL_GL_LoadLibrary(nullptr) == 0;
    if (!driverLoaded) return false;
    s.window = SDL_CreateWindow(
        options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, options.width, options.height,
        SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI | (options.wholeScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0));
    if (!s.window || !makeContext()) return false;
    if (!options.icon.empty()) showIcon(s.window, options.icon);
    int width = options.width, height = options.height;
    SDL_GL_GetDrawableSize(s.window, &width, &height);
    Stage::get().setFrameSize({static_cast<float>(width), static_cast<float>(height)});
    SDL_StopTextInput();  // on from the start on desktops
    return true;
}

// ---- Input

Vec2 pointFromMouse(int x, int y) {
    int width = 1, height = 1;
    SDL_GetWindowSize(state().window, &width, &height);
    const Size pixels = Stage::get().frameSize();
    return Stage::get().pointFromPixels({static_cast<float>(x) * pixels.width / static_cast<float>(width),
                                         static_cast<float>(y) * pixels.height / static_cast<float>(height)});
}

void handleFinger(const SDL_TouchFingerEvent& event) {
    auto& fingers = state().fingers;
    auto& touches = Stage::get().touches();
    const Size pixels = Stage::get().frameSize();
    const Vec2 point = Stage::get().pointFromPixels({event.x * pixels.width, event.y * pixels.height});
    auto finger = std::find(fingers.begin(), fingers.end(), event.fingerId);
    if (event.type == SDL_FINGERDOWN) {
        // A known finger went up unheard, perhaps in the background.
        if (finger == fingers.end()) finger = std::find(fingers.begin(), fingers.end(), std::nullopt);
        if (finger == fingers.end()) finger = fingers.insert(finger, std::nullopt);
        *finger = event.fingerId;
        return touches.began(static_cast<int>(finger - fingers.begin()) + 1, point);
    }
    if (finger == fingers.end()) return;
    const int id = static_cast<int>(finger - fingers.begin()) + 1;
    if (event.type == SDL_FINGERMOTION) return touches.moved(id, point);
    if (event.type != SDL_FINGERUP) return;
    finger->reset();
    touches.ended(id, point);
}

void handleKey(SDL_Keycode key) {
    if (key == SDLK_F5) return Window::loseContext();
    const Ref<EditBox> box(EditBox::current());
    if (!box) return;
    if (key == SDLK_BACKSPACE) box->eraseLast();
    if (key == SDLK_RETURN || key == SDLK_KP_ENTER) box->pressReturn();
    if (key == SDLK_TAB) box->endEditing();  // who goes on to the next box mustn't type into this one
}

// A phone is turned or unfolded.
void followSurface() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(state().window, &width, &height);
    const Size size{static_cast<float>(width), static_cast<float>(height)};
    if (size == Stage::get().frameSize()) return;
    Stage::get().touches().cancelAll();
    Stage::get().resize(size);
    if (const auto handler = state().resizeHandler) handler();
}

void handleWindow(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN:
            return Window::setBackground(true);
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_SHOWN:
            Renderer::get().drawAnew();
            return Window::setBackground(false);
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            followSurface();
            return Renderer::get().drawAnew();
        case SDL_WINDOWEVENT_EXPOSED:
            return Renderer::get().drawAnew();
        default:
            return;
    }
}

void handle(const SDL_Event& event) {
    State& s = state();
    s.untouched = 0;
    auto& touches = Stage::get().touches();
    switch (event.type) {
        case SDL_QUIT:
        case SDL_APP_TERMINATING:  // the phone takes the activity away and waits for the end
            s.closed = true;
            return;
        case SDL_WINDOWEVENT:
            return handleWindow(event.window);
        case SDL_APP_WILLENTERBACKGROUND:
            return Window::setBackground(true);
        case SDL_APP_DIDENTERFOREGROUND:
            Renderer::get().drawAnew();
            return Window::setBackground(false);
        case SDL_APP_LOWMEMORY:
            FrameCache::forgetSheets();  // they come back when somebody asks for one of their frames
            return TextureCache::removeUnused();
        case SDL_RENDER_DEVICE_RESET:
            s.context = SDL_GL_GetCurrentContext();  // the library has replaced the lost context, but not what it held
            return Window::loseContext();
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button != SDL_BUTTON_LEFT || s.mouseDown) return;
            s.mouseDown = true;
            return touches.began(mouse, pointFromMouse(event.button.x, event.button.y));
        case SDL_MOUSEMOTION:
            if (s.mouseDown) touches.moved(mouse, pointFromMouse(event.motion.x, event.motion.y));
            return;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button != SDL_BUTTON_LEFT || !std::exchange(s.mouseDown, false)) return;
            return touches.ended(mouse, pointFromMouse(event.button.x, event.button.y));
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            return handleFinger(event.tfinger);
        case SDL_KEYDOWN:
            return handleKey(event.key.keysym.sym);
        case SDL_TEXTINPUT:
            if (const Ref<EditBox> box(EditBox::current()); box) box->type(event.text.text);
            return;
        case SDL_TEXTEDITING:
            if (const Ref<EditBox> box(EditBox::current()); box) box->compose(event.edit.text);
            return;
        default:
            return;
    }
}

void pumpEvents() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) handle(event);
}

// The system's input method is open while a box is edited, and shows its list of words beside it.
void followEditBox() {
    State& s = state();
    EditBox* now = EditBox::current();
    if (now && now == s.edited && !SDL_IsTextInputActive()) {  // the player has put the keyboard away
        Ref<EditBox>(now)->endEditing();
        now = EditBox::current();
    }
    if (now == s.edited) return;
    s.edited = now;
    if (!now) return SDL_StopTextInput();
    const Rect box = now->worldBox(), view = Stage::get().viewport();
    const Size pixels = Stage::get().frameSize();
    const float scale = Stage::get().pixelsPerPoint();
    int width = 1;
    SDL_GetWindowSize(s.window, &width, nullptr);
    const float unit = static_cast<float>(width) / pixels.width;  // a fine display has several pixels for each
    const SDL_Rect place{static_cast<int>((view.x + box.x * scale) * unit),
                         static_cast<int>((pixels.height - view.y - box.top() * scale) * unit),
                         static_cast<int>(box.width * scale * unit), static_cast<int>(box.height * scale * unit)};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}

// What a touch has set off comes to rest before the pictures get fewer.
bool mayRest(float seconds) {
    constexpr float restsAfter = 3;
    State& s = state();
    s.untouched += seconds;
    const std::uint64_t frame = Stage::get().frameNumber();
    if (s.calm && s.untouched > restsAfter && frame == s.shown + 1) return true;
    s.shown = frame;
    return false;
}

// False when the last picture stays.
bool show() {
    Renderer& renderer = Renderer::get();
    renderer.beginFrame();
    Stage::get().draw(renderer);
    return renderer.endFrame();
}

double secondsNow() {
    return static_cast<double>(SDL_GetPerformanceCounter()) / static_cast<double>(SDL_GetPerformanceFrequency());
}

double displayInterval() {
    SDL_DisplayMode mode{};
    const bool known = SDL_GetCurrentDisplayMode(0, &mode) == 0 && mode.refresh_rate >= 20;
    return known ? 1.0 / mode.refresh_rate : Stage::frameInterval;
}

}  // namespace

bool Window::open(const WindowOptions& options) {
    if (isOpen()) return true;
    skipLeakCheck();
#ifdef M_TRIM_THRESHOLD
    // Software drawing allocates and frees megabytes in each frame; giving them back to the system each time costs more
    // than the drawing. The same goes for files and small pictures.
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
#endif
    state().offscreen = options.offscreen;
    state().open = true;
    if (openWindow(options)) return true;
    log("no window: %s. The game needs a display and OpenGL ES 2 (Debian: libgl1-mesa-dri, libegl1)", SDL_GetError());
    close();
    return false;
}

void Window::close() {
    State& s = state();
    if (!s.open) return;
    Renderer::get().contextChanged(false);
    if (s.context) SDL_GL_DeleteContext(s.context);
    if (s.window) SDL_DestroyWindow(s.window);
    // What this window still had to say isn't meant for the next one.
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT);
    s = State();
}

bool Window::isOpen() {
    return state().open;
}

bool Window::run(Application& application) {
    State& s = state();
    s.application = &application;
    s.closed = false;
    const bool started = application.started();
    if (started) {
        const double interval = displayInterval();
        double last = secondsNow() - interval;
        while (!Stage::get().hasEnded() && !s.closed) {
            if (s.background) {
                SDL_Event event;
                if (SDL_WaitEventTimeout(&event, 1000)) handle(event);
                last = secondsNow() - interval;
                continue;
            }
            // A long stop (a debugger, a slow disk) is no leap for what moves.
            const double now = secondsNow(), passed = std::min(now - last, 0.25);
            last = now;
            step(static_cast<float>(passed));
            // Where the display doesn't hold us back, the clock does.
            const double rest = interval - (secondsNow() - now);
            if (rest > interval * 0.2) SDL_Delay(static_cast<Uint32>(rest * 1000));
        }
    }
    s.application = nullptr;
    return started;
}

void Window::step(float seconds) {
    State& s = state();
    Stage::get().beginFrame();  // input goes to the new scene
    if (s.open) pumpEvents();
    if (s.background || s.closed) return;
    Stage::get().update(seconds);
    if (!s.open) return;
    followEditBox();
    if (Stage::get().isChanging()) return;  // the old scene is cleared away, but its last picture stays
    if (mayRest(seconds) || !show()) return;
    if (s.offscreen) return glFlush();  // and keep the picture for whoever reads it
    SDL_GL_SwapWindow(s.window);
    Renderer::get().pictureGone();
}

void Window::loseContext() {
    State& s = state();
    if (!s.open) return;
    SDL_GL_DeleteContext(s.context);
    if (!makeContext()) {
        log("no new drawing context: %s", SDL_GetError());
        s.closed = true;
        return;
    }
    Notices::center().post("event_come_to_foreground");
}

void Window::resize(int width, int height) {
    if (state().open) SDL_SetWindowSize(state().window, width, height);
}

void Window::setBackground(bool background) {
    State& s = state();
    if (s.background == background) return;
    s.background = background;
    if (background) {
        Stage::get().touches().cancelAll();
        s.mouseDown = false;
        s.musicWaits = Sound::isMusicPlaying();
        if (s.musicWaits) Sound::pauseMusic();
        if (s.application) s.application->wentToBackground();
    } else {
        if (s.musicWaits) Sound::resumeMusic();
        if (s.application) s.application->comesToForeground();
    }
}

void Window::setCalm(bool calm) {
    state().calm = calm;
}

void Window::openAddress(const std::string& url) {
    if (SDL_OpenURL(url.c_str()) != 0) log("%s can't be opened: %s", url.c_str(), SDL_GetError());
}

void Window::onResize(std::function<void()> handler) {
    state().resizeHandler = std::move(handler);
}

}  // namespace engine
