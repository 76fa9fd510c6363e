// The methods that the host activity offers by name, and its answers.
#include "engine/base/Any.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/PerWorld.h"
#include "engine/device/Device.h"
#include "engine/scene/Node.h"

namespace engine {

namespace {

const std::string notifications = "android.permission.POST_NOTIFICATIONS";

struct Methods : std::map<std::string, Device::Method> {
    Methods() {
        using Arguments = std::vector<Json>;
        auto& methods = *this;
        methods["hideDialog"] = [](const Arguments&) { return Json(); }; // a desktop shows none
        // An action, its data and the app that is to do it: a desktop has none of those apps.
        methods["startActivity"] = [](const Arguments&) { return Json(); };
        methods["setScreenOrientation"] = [](const Arguments& arguments) {
            bool isLandscape = !arguments.empty() && arguments[0].AsBool();
            Device::SetOrientation(isLandscape ? Orientation::LandscapeLeft
                                               : Orientation::Portrait);
            return Json();
        };
        methods["getScreenOrientation"] = [](const Arguments&) {
            return Json(Device::ScreenSize().x > Device::ScreenSize().y);
        };
        // Both get a node and a method to answer to. The first answers only when notifications are
        // off, so that the user is asked for them; the second stands for the phone's settings page.
        methods["PermissionNotificationsEnabled"] = [](const Arguments& arguments) {
            if (arguments.size() == 2 && !Device::HasPermission(notifications))
                Device::Tell(arguments[0].AsText(), arguments[1].AsText(), "false");
            return Json();
        };
        methods["PermissionPOST_NOTIFICATIONS"] = [](const Arguments&) {
            Device::Pretend().permissions[notifications] = true;
            return Json();
        };
    }
};

PerWorld<Methods>& TheMethods() {
    static PerWorld<Methods> methods;
    return methods;
}

} // namespace

void Device::OnCall(const std::string& method, Method answer) {
    (*TheMethods())[method] = std::move(answer);
}

Result<Json> Device::CallHost(const std::string& method, const std::vector<Json>& arguments) {
    auto found = TheMethods()->find(method);
    if (found == TheMethods()->end())
        return Failure("the host has no method " + method);
    return found->second(arguments);
}

void Device::Tell(const std::string& node, const std::string& method, const std::string& text) {
    MainThread::Post([=] {
        if (auto found = Node::FindInWorld(node))
            found->Send(method, text);
        else
            Log::Warning("the host's answer " + method + " finds no node " + node);
    });
}

} // namespace engine
