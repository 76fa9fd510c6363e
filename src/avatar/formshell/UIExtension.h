// UIExtension: opens forms. Each is the template of its name in UI/UIForms.
//
//   UIExtension::OpenImageCard();
#pragma once

#include "avatar/formshell/UGuiForm.h"

namespace VantaClient {

// The numbers are known to tables.
ENUM(UIFormId, Undefined, ImageCardForm = 107)

class UIExtension {
public:
    // None when it is open already, or there is no such form.
    static Ref<UGuiForm> OpenUIForm(UIFormId id, const Any& userData = {});
    static Ref<UGuiForm> GetUIForm(UIFormId id); // the open one
    static void CloseGameForm(UIFormId id);      // at once

    static void OpenImageCard();        // the user's looks
    static void OpenSelectSystemCard(); // a ready-made look becomes one of them
};

} // namespace VantaClient
