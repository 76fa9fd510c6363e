// UIExtension: opens forms. Each is the template of its name in UI/UIForms.
//
//   UIExtension::OpenImageCard();
#pragma once

#include "avatar/formshell/UGuiForm.h"

namespace VantaClient {

struct DialogParams;
enum class LoadingStyle;

// The numbers are known to tables.
ENUM(UIFormId, Undefined, DialogForm, CustomRoleForm = 103, CustomRole = 104, GameMenuForm = 105,
     LoadingForm = 106, ImageCardForm = 107, CustomRoleDialogForm = 108, SelectSystemCardForm = 109,
     GameMainMenuForm = 111, NewCustomRoleForm = 112)

class UIExtension {
public:
    // None when it is open already, or there is no such form.
    static Ref<UGuiForm> OpenUIForm(UIFormId id, const Any& userData = {});
    static Ref<UGuiForm> GetUIForm(UIFormId id); // the open one
    static bool HasUIForm(UIFormId id) { return bool(GetUIForm(id)); }
    static void CloseGameForm(UIFormId id); // at once
    static void CloseAllForms();

    static void OpenDialog(const DialogParams& question);
    static void OpenLoading(LoadingStyle style);
    static void OpenImageCard(); // the user's looks
    // A ready-made look becomes one of them. Who has none yet must choose.
    static void OpenSelectSystemCard(bool canclose);
};

} // namespace VantaClient
