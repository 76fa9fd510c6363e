/*
 * Shows a web page as the texture of the Picture on its node and passes pointers on to the page as
 * touches. Load creates a Page, the object that the library's callbacks work with, and later loads
 * use it again. PerFrame fits the page's size, tells the page that its last picture was taken and
 * runs the library's events for a few milliseconds; among them the handlers of Page copy pictures
 * and call the view's listeners. The Page is freed by the library and can outlive the view, which
 * is why owner can be null.
 */
#include "engine/browser/WebView.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/base/Type.h"
#include "engine/browser/PageLibrary.h"
#include "engine/data/Encode.h"
#include "engine/gfx/Texture.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"

#include <array>
#include <chrono>

namespace engine {

DESCRIBE(WebView, Behaviour)

using Touch = PageLibrary::Touch;
using Clock = std::chrono::steady_clock;

constexpr float PageWidth = 360; // of a phone, as pages know it
constexpr auto TimeInFrame = std::chrono::milliseconds(4);

// Cut to 32 bits, the count starts again from 0 after about 49.7 days, so it serves to compare
// near times.
static std::uint32_t Now() {
    return std::uint32_t(
        std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now().time_since_epoch())
            .count());
}

// What the library calls: no error may get into it.
static void Safely(const std::function<void()>& body) { Guarded("a web page", body); }

// -- The page ------------------------------------------------------------------------------------------------------

struct WebView::Page {
    Page(WebView& owner, const PageLibrary& itsLibrary) : owner(&owner), library(itsLibrary) {
        static constexpr PageLibrary::ExportClient client{
            .buffer = nullptr,
            .graphicsBuffer = nullptr,
            .sharedMemory = &OnPicture,
            .reserved = {},
        };
        source = library.wpe_view_backend_exportable_fdo_create(&client, this, 1, 1);
        backend = library.wpe_view_backend_exportable_fdo_get_view_backend(source);
        void* context = library.webkit_web_context_new_ephemeral();
        library.webkit_web_context_set_sandbox_enabled(context, true);
        const PageLibrary::Languages read{owner.language.c_str()};
        if (*read.first)
            library.webkit_web_context_set_preferred_languages(context, &read);
        Hear(context, "download-started", &OnDownload);
        // The properties are pairs of name and value, ended by nullptr. End goes along as the
        // backend's destroy function, which is how the Page gets freed.
        view = library.g_object_new(library.webkit_web_view_get_type(), "backend",
                                    library.webkit_web_view_backend_new(backend, &End, this),
                                    "web-context", context, nullptr);
        library.g_object_unref(context);
        Hear(view, "load-changed", &OnLoad);
        Hear(view, "decide-policy", &OnDecide);
        Hear(view, "web-process-terminated", &OnBroken);
    }

    // The library calls it when nothing needs the page any more.
    static void End(void* page) {
        auto* self = static_cast<Page*>(page);
        self->library.wpe_view_backend_exportable_fdo_destroy(self->source);
        delete self;
    }

    // The library passes this as the last argument, after the signal's own. The cast hides the
    // handler's type from the compiler, so its parameters must be matched to the signal by hand.
    template <class F>
    void Hear(void* object, const char* signal, F* handler) {
        library.g_signal_connect_data(object, signal, reinterpret_cast<void (*)()>(handler), this,
                                      nullptr, 0);
    }

    // The buffer goes back to the library even when nothing was shown or the view is gone.
    // isPictureDue lets the next PerFrame ask for another picture, so a page draws no faster than
    // the engine's frames.
    static void OnPicture(void* page, void* exported) {
        auto* self = static_cast<Page*>(page);
        const PageLibrary& library = self->library;
        void* buffer = library.wpe_fdo_shm_exported_buffer_get_shm_buffer(exported);
        if (self->owner)
            Safely([&] { self->Show(buffer); });
        library.wpe_view_backend_exportable_fdo_dispatch_release_shm_exported_buffer(self->source,
                                                                                     exported);
        self->isPictureDue = true;
    }

    void Show(void* buffer) {
        int width = library.wl_shm_buffer_get_width(buffer);
        int height = library.wl_shm_buffer_get_height(buffer);
        int stride = library.wl_shm_buffer_get_stride(buffer);
        if (width < 1 || height < 1 || std::max(width, height) > Texture::LargestSide)
            return;
        // Packed without gaps, while the buffer's rows lie stride bytes apart: 100 pixels take 400
        // bytes here but may take 448 there.
        pixels.resize(std::size_t(width) * std::size_t(height) * 4);
        // Until end_access, libwayland guards the reads against shared memory that the other
        // process has cut short, which would otherwise raise SIGBUS here.
        library.wl_shm_buffer_begin_access(buffer);
        auto* rows = static_cast<const std::uint8_t*>(library.wl_shm_buffer_get_data(buffer));
        for (int y = 0; y < height; ++y) {
            const std::uint8_t* from = rows + std::ptrdiff_t(y) * stride;
            std::uint8_t* to = pixels.data() + std::size_t(y) * std::size_t(width) * 4;
            for (int x = 0; x < width; ++x, from += 4, to += 4) { // blue comes first there
                to[0] = from[2];
                to[1] = from[1];
                to[2] = from[0];
                to[3] = from[3];
            }
        }
        library.wl_shm_buffer_end_access(buffer);
        if (!picture && IsWhite()) // the white of an empty page would hide the sign that it loads
            return;
        auto shown = owner->ThisNode().Get<Picture>();
        if (picture && picture->Width() == width && picture->Height() == height) {
            picture->Update(0, 0, width, height, pixels, Rows::FromTop);
        } else {
            const TextureInfo info{
                .width = width, .height = height, .alpha = TextureInfo::Alpha::Premultiplied};
            // The new texture is made before exchange touches picture, so an error in Create
            // leaves the old one in place.
            Destroy(std::exchange(picture, Create<Texture>(info, pixels, Rows::FromTop)));
            shown->SetTexture(picture);
        }
    }

    bool IsWhite() const {
        return std::ranges::all_of(pixels, [](std::uint8_t part) { return part == 255; });
    }

    // The status is 0 when there is no response to ask, so listeners must not take each finish for
    // a success.
    static void OnLoad(void* view, int step, Page* self) {
        if (step != PageLibrary::LoadFinished || !self->owner)
            return;
        const PageLibrary& library = self->library;
        void* resource = library.webkit_web_view_get_main_resource(view);
        void* answer = resource ? library.webkit_web_resource_get_response(resource) : nullptr;
        unsigned status = answer ? library.webkit_uri_response_get_status_code(answer) : 0;
        const char* address = library.webkit_web_view_get_uri(view);
        Safely([&] { self->owner->pageFinished(int(status), address ? address : ""); });
    }

    static int OnDecide(void*, void* decision, int kind, Page* self) {
        if (kind != PageLibrary::NavigationAction)
            return false;
        const PageLibrary& library = self->library;
        void* action = library.webkit_navigation_policy_decision_get_navigation_action(decision);
        std::string address = library.webkit_uri_request_get_uri(
            library.webkit_navigation_action_get_request(action));
        std::string scheme = address.substr(0, address.find(':'));
        for (const char* own : {"http", "https", "about", "blob", "data"})
            if (scheme == own)
                return false;
        library.webkit_policy_decision_ignore(decision);
        if (self->owner && scheme != "file")
            Safely([&] { self->owner->messageReceived(ReadMessage(address)); });
        return true;
    }

    static PageMessage ReadMessage(std::string_view address) {
        PageMessage message;
        std::size_t start = std::min(address.find("://"), address.size() - 1);
        std::size_t query = std::min(address.find('?'), address.size());
        if (start + 3 < query)
            message.path = UrlDecode(address.substr(start + 3, query - start - 3));
        if (query < address.size())
            for (const std::string& pair : Split(address.substr(query + 1), "&")) {
                std::size_t equals = std::min(pair.find('='), pair.size());
                message.arguments[UrlDecode(pair.substr(0, equals))] =
                    UrlDecode(pair.substr(std::min(equals + 1, pair.size())));
            }
        return message;
    }

    static void OnBroken(void*, int, Page* self) {
        if (!self->owner)
            return; // it was closed
        Log::Warning("a web page broke down");
        Safely([&] { self->owner->failed(); });
    }

    // Pages put no files on this device.
    static void OnDownload(void*, void* download, Page*) {
        PageLibrary::Get()->webkit_download_cancel(download);
    }

    // Finds the finger's slot by its id, or on Down the first free one. A move or an up without a
    // known Down is dropped, and so is an eleventh finger at the same time.
    void Tell(int id, Touch type, Vector2 place) {
        std::size_t at = 0;
        while (at < fingers.size() && !(fingers[at].type != Touch::None && fingers[at].id == id))
            ++at;
        if (at == fingers.size()) {
            if (type != Touch::Down)
                return;
            for (at = 0; at < fingers.size() && fingers[at].type != Touch::None;)
                ++at;
            if (at == fingers.size())
                return;
        }
        fingers[at] = {type, Now(), id, std::int32_t(place.x), std::int32_t(place.y)};
        PageLibrary::TouchEvent event{fingers.data(), fingers.size(), type, id, Now(), 0};
        library.wpe_view_backend_dispatch_touch_event(backend, &event);
        // Freed after the event, which still has to show the finger as Up.
        if (type == Touch::Up)
            fingers[at] = {};
    }

    WebView* owner; // none once that is gone
    const PageLibrary& library;
    // End destroys source, which backend was taken from; the reference to view is given up in the
    // destructor of WebView.
    void *source, *backend, *view;
    bool isPictureDue = false; // the page waits for a frame before it draws on
    Vector2 size;              // as the page knows it
    float scale = 1;
    Ref<Texture> picture;
    std::vector<std::uint8_t> pixels;
    std::array<PageLibrary::TouchPoint, 10> fingers{};
};

// -- The view ------------------------------------------------------------------------------------------------------

WebView::WebView() = default;

// owner is cleared first, because ending the process and the view can call the handlers. The
// texture is destroyed here, since the Page itself may live on until End. The unref can bring that
// about at once, so page_ isn't used after it.
WebView::~WebView() {
    if (!page_)
        return;
    page_->owner = nullptr;
    Destroy(std::exchange(page_->picture, nullptr));
    const PageLibrary& library = page_->library;
    void* view = page_->view;
    // Otherwise its process would wait for a next page.
    library.webkit_web_view_terminate_web_process(view);
    library.g_object_unref(view);
}

void WebView::Load(const std::string& address) {
    // Lowered for the check alone; paths can depend on case, so the page gets the address as
    // given.
    std::string lower = ToLower(address);
    if (!lower.starts_with("http://") && !lower.starts_with("https://")) {
        Log::Warning("only addresses of the web are pages");
        return failed();
    }
    const PageLibrary* library = PageLibrary::Get();
    if (!library)
        return failed();
    // language is read when the Page is made, so a change after that has no effect on it.
    if (!page_)
        page_ = new Page(*this, *library);
    // Before the load, so that the page can be laid out for its true size from the start.
    FitPage();
    library->webkit_web_view_load_uri(page_->view, address.c_str());
}

void WebView::StopLoading() {
    if (page_)
        page_->library.webkit_web_view_stop_loading(page_->view);
}

void WebView::Run(const std::string& script, const Callback<bool, std::string>& done) {
    if (!page_)
        return done(false, "there is no page");
    // It captures nothing, so that it can be a plain function pointer; the callback travels as a
    // copy on the heap, and told frees it on each path.
    auto finish = [](void* view, void* answer, void* data) {
        std::unique_ptr<Callback<bool, std::string>> told(
            static_cast<Callback<bool, std::string>*>(data));
        const PageLibrary& library = *PageLibrary::Get();
        void* error = nullptr;
        void* result = library.webkit_web_view_run_javascript_finish(view, answer, &error);
        if (!result) {
            library.g_clear_error(&error);
            return Safely([&] { (*told)(false, "the script failed"); });
        }
        char* text =
            library.jsc_value_to_string(library.webkit_javascript_result_get_js_value(result));
        // Copied before g_free. The script's value belongs to result, which is therefore released
        // after its text is taken.
        std::string value = text ? text : "";
        library.g_free(text);
        library.webkit_javascript_result_unref(result);
        Safely([&] { (*told)(true, value); });
    };
    page_->library.webkit_web_view_run_javascript(page_->view, script.c_str(), nullptr, finish,
                                                  new Callback<bool, std::string>(done));
}

// The page is as large as its picture on the screen, and knows a phone's width.
void WebView::FitPage() {
    auto canvas = Canvas::Of(ThisNode());
    Vector2 pixels = ThisNode().Rectangle().Size() * (canvas ? canvas->PixelsPerUnit() : 1);
    // An area of 1080 by 1920 pixels gives scale 3 and a page of 360 by 640; one of 300 by 500
    // keeps its size, since the scale never goes below 1.
    float scale = std::max(1.0f, std::min(pixels.x, pixels.y) / PageWidth);
    Vector2 size(std::round(pixels.x / scale), std::round(pixels.y / scale));
    // PerFrame comes here each frame, so the library hears just of changes; an empty area keeps
    // the last size.
    if (size.x < 1 || size.y < 1 || (size == page_->size && scale == page_->scale))
        return;
    page_->size = size;
    page_->scale = scale;
    const PageLibrary& library = page_->library;
    library.wpe_view_backend_dispatch_set_device_scale_factor(page_->backend, scale);
    library.wpe_view_backend_dispatch_set_size(page_->backend, std::uint32_t(size.x),
                                               std::uint32_t(size.y));
}

void WebView::PerFrame() {
    if (!page_)
        return;
    FitPage();
    if (std::exchange(page_->isPictureDue, false))
        page_->library.wpe_view_backend_exportable_fdo_dispatch_frame_complete(page_->source);
    Ref<WebView> self(this); // what listeners do may end it
    const PageLibrary& library = page_->library;
    auto end = Clock::now() + TimeInFrame;
    // nullptr is the default context, which all views share, so events of other pages run here
    // too. A call doesn't wait for events; the loop ends when none is ready, the view is gone or
    // the time is over, though one long event can take more.
    while (library.g_main_context_iteration(nullptr, false) && self && Clock::now() < end)
        ;
}

// From the node's units, with y upwards, to the page's pixels, with y downwards. With 1080 by 1920
// pixels, a point a quarter from the left and a quarter from the bottom becomes 270, 1440. Callers
// make sure that there is a page.
Vector2 WebView::PlaceInPage(const PointerEvent& event) const {
    Rect area = ThisNode().Rectangle().Area();
    Vector2 place = event.PositionIn(ThisNode()) - Vector2(area.x, area.y);
    Vector2 pixels = page_->size * page_->scale;
    return {place.x / area.width * pixels.x, (1 - place.y / area.height) * pixels.y};
}

void WebView::OnPointerDown(const PointerEvent& event) {
    if (page_)
        page_->Tell(event.pointer, Touch::Down, PlaceInPage(event));
}
void WebView::OnDrag(const PointerEvent& event) {
    if (page_)
        page_->Tell(event.pointer, Touch::Move, PlaceInPage(event));
}
void WebView::OnPointerUp(const PointerEvent& event) {
    if (page_)
        page_->Tell(event.pointer, Touch::Up, PlaceInPage(event));
}

// Lifts each finger where it was last, as the page would otherwise go on taking it as pressed. The
// loop copies each slot, since Tell clears it; later moves of these pointers are dropped there as
// unknown.
void WebView::Disabled() {
    if (page_)
        for (auto finger : page_->fingers)
            if (finger.type != Touch::None)
                page_->Tell(finger.id, Touch::Up, Vector2(float(finger.x), float(finger.y)));
}

} // namespace engine
