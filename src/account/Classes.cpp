/*
 * Makes the account feature's types known to the engine through one function, in groups for
 * signing in, reconnecting, channels, panels and pickers. A type has to be declared by one of the
 * headers above before it can be named here. Leaving one out still compiles, so a new type that
 * needs registering must be added by hand.
 */
#include "account/Classes.h"

#include "account/LoginInController.h"
#include "account/LoginResponseCommad.h"
#include "account/SignInQuestion.h"
#include "account/channel/ChannelLoginController.h"
#include "account/channel/ChannelLoginView.h"
#include "account/channel/UIChangeAccountControl.h"
#include "account/channel/UIChangeAccountView.h"
#include "account/channel/UIChannelLogin.h"
#include "account/link/ReconnectController.h"
#include "account/link/ReconnetView.h"
#include "account/panels/ChangeNameController.h"
#include "account/panels/GetAndroidPhoto.h"
#include "account/panels/HtmlPage.h"
#include "account/panels/NotificationController.h"
#include "account/panels/NotificationSet.h"
#include "account/panels/PrivacyPolicyController.h"
#include "account/panels/PrivacyPolicyView.h"
#include "account/panels/UIChangeName.h"
#include "account/panels/UIInterestController.h"
#include "account/panels/UIInterestView.h"
#include "account/panels/UIJumpToShopController.h"
#include "account/phone/LoginInView.h"
#include "account/phone/VCodeController.h"
#include "account/phone/VcodeCheck.h"
#include "account/pickers/DateController.h"
#include "account/pickers/TimePicker.h"

void RegisterAccountClasses() {
    // Data models, proxies and small helpers stand beside their controllers, though several have
    // no header of their own name in the list above.
    engine::RegisterTypes<LoginInController, LoginDataModel, LoginProxy, LoginInView,
                          VCodeController, VCodeItemController, VcodeCheck, VcodeInput,
                          LoginResponseCommad, SignInQuestion>();
    // Spellings such as ReconnetView are the types' real names and have to match their
    // declarations; renaming one means changing both places.
    engine::RegisterTypes<ReconnectController, ReconnetView, LostTap>();
    engine::RegisterTypes<ChannelLoginController, ChannelLoginDataModel, ChannelLoginProxy,
                          ChannelLoginView, UIChannelLogin, UIChangeAccountControl,
                          UIChangeAccountView>();
    engine::RegisterTypes<ChangeNameController, ChangeNameDataModel, ChangeNameProxy,
                          ChangeNameView, UIChangeName, UIInterestController, UIInterestView,
                          NotificationController, NotificationView, NotificationSet,
                          PrivacyPolicyController, PrivacyPolicyView, HtmlPage,
                          UIJumpToShopController, UIJumpToShop, GetAndroidPhoto>();
    engine::RegisterTypes<DateController, TimePicker>();
}
