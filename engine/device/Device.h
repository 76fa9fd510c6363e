// Device: what the client asks of the phone it runs on. This version makes a desktop stand for one;
// Device::Pretend() gives tests and picture tours the answers they need.
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Enum.h"
#include "engine/base/Errors.h"
#include "engine/data/Json.h"
#include "engine/math/Rect.h"

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

ENUM(Orientation, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight)
enum class Network { None, Mobile, Wifi };

struct Location {
    double latitude = 0, longitude = 0;
};

class Device {
public:
    // -- Screen and keyboard -----------------------------------------------------------------
    static Orientation GetOrientation();
    static void SetOrientation(Orientation orientation);
    static Vector2 ScreenSize(); // in pixels
    static Rect SafeArea();      // without notches and rounded corners; from the lower left
    static void KeepAwake(bool awake);
    static float KeyboardHeight(); // in pixels; 0 while the on-screen keyboard is hidden

    // -- The phone ---------------------------------------------------------------------------
    static std::string System();     // "android" or "ios"; a desktop stands for the first
    static std::string AppVersion(); // of this client, "1.2.3"
    static std::string Name();
    static std::string Id();       // the same at every start
    static std::string Language(); // "zh-CN", "en"
    static Network GetNetwork();
    static int Memory(); // megabytes that are built in

    // -- What the user allows ------------------------------------------------------------------
    // Names as "android.permission.CAMERA". `done` hears whether it is granted now.
    static bool HasPermission(const std::string& name);
    static void AskPermission(const std::string& name, const Callback<bool>& done = {});
    static bool IsLocationAllowed();
    static Location LastLocation(); // zeros before the first fix

    // -- Other apps ----------------------------------------------------------------------------
    static std::string Clipboard();
    static void SetClipboard(std::string_view text);
    // Lets the user choose where. False where nothing opens for it: it is on the clipboard then.
    static bool Share(const std::string& text);
    static void OpenAddress(const std::string& address); // a web page, in the browser
    // A link to this app that somebody tapped in another one opened it. Whoever takes it follows it.
    static void OpenedBy(std::string link);
    static std::string TakeLink(); // "" when there is none, or somebody has taken it
    // The path of a picture that the user chose or took; "" when there is none.
    static void PickPicture(const std::string& title, const Callback<std::string>& done);
    // The same of any file, in a desktop's dialog; a phone has none.
    struct FileDialog {
        enum class Use { Open, Save } use;
        std::string title, filter; // "*.txt *.json"; "" for all
        std::string start;         // the file that it offers, or a folder with "/" at its end
    };
    static void PickFile(const FileDialog& dialog, const Callback<std::string>& done);
    static void TakePhoto(const Callback<std::string>& done);
    static void SaveToGallery(const std::string& album, const std::string& name, std::string bytes,
                              const Callback<bool>& done = {});

    // -- The host activity's own methods -------------------------------------------------------
    // Device::Call("setScreenOrientation", true). An error when the host has no such method.
    template <class... A>
    static Result<Json> Call(const std::string& method, const A&... arguments) {
        return CallHost(method, {Json(arguments)...});
    }
    using Method = std::function<Json(const std::vector<Json>& arguments)>;
    static void OnCall(const std::string& method, Method answer);
    // A later answer of the host: calls the described method of the behaviours of that node.
    static void Tell(const std::string& node, const std::string& method, const std::string& text);

    // -- For tests and picture tours -----------------------------------------------------------
    // What is unset is as the desktop has it. Starts anew with each world.
    struct Pretended {
        std::optional<std::string> pickedPicture, pickedFile, takenPhoto, language, galleryFolder;
        // The path of the picture that it sees; a desktop has none.
        std::optional<std::string> camera;
        std::optional<Orientation> orientation; // of a screen that hasn't turned yet
        std::optional<Network> network;
        std::optional<int> memory;
        std::optional<Location> location;        // a desktop has none
        std::map<std::string, bool> permissions; // granted unless it says otherwise
        float keyboardHeight = 0;                // while a text is typed
        float notchTop = 0, notchBottom = 0;     // taken from the safe area of a screen 1080 wide
        std::vector<std::string> shared;         // what Share() was given, the last at the end
    };
    static Pretended& Pretend();

private:
    static Result<Json> CallHost(const std::string& method, const std::vector<Json>& arguments);
};

} // namespace engine
