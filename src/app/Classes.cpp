#include "app/Classes.h"

#include "account/Classes.h"
#include "app/DialogsPage.h"
#include "app/ListsPage.h"
#include "app/WidgetsPage.h"
#include "app/WorldPage.h"
#include "assets/Classes.h"
#include "chat/Classes.h"
#include "components/Classes.h"
#include "config/Classes.h"
#include "core/Classes.h"
#include "editor/Classes.h"
#include "engine/Classes.h"
#include "net/Classes.h"
#include "scene/Classes.h"
#include "social/Classes.h"
#include "ui/Classes.h"
#include "util/Classes.h"

void RegisterClasses() {
    engine::RegisterClasses();
    RegisterAccountClasses();
    RegisterAssetsClasses();
    RegisterComponentsClasses();
    RegisterConfigClasses();
    RegisterChatClasses();
    RegisterCoreClasses();
    RegisterEditorClasses();
    RegisterNetClasses();
    RegisterSceneClasses();
    RegisterSocialClasses();
    RegisterUiClasses();
    RegisterUtilClasses();
    engine::RegisterTypes<DialogsPage, ListsPage, ListsPageCell, WidgetsPage, WorldPageCamera,
                          WorldPagePerson>();
}
