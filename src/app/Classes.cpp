#include "app/Classes.h"

#include "account/Classes.h"
#include "animaker/Classes.h"
#include "app/BGK.h"
#include "app/UpdateScreen.h"
#include "app/Walks.h"
#include "assets/Classes.h"
#include "avatar/Classes.h"
#include "chat/Classes.h"
#include "commerce/Classes.h"
#include "components/Classes.h"
#include "config/Classes.h"
#include "core/Classes.h"
#include "devtools/Classes.h"
#include "editor/Classes.h"
#include "engine/Classes.h"
#include "games/Classes.h"
#include "home/Classes.h"
#include "hub/Classes.h"
#include "interaction/Classes.h"
#include "inventory/Classes.h"
#include "media/Classes.h"
#include "npc/Classes.h"
#include "platform/PlatformStandIn.h"
#include "player/Classes.h"
#include "room/Classes.h"
#include "scene/Classes.h"
#include "server/Classes.h"
#include "social/Classes.h"
#include "tasks/Classes.h"
#include "ugc/Classes.h"
#include "ui/Classes.h"
#include "vehicles/Classes.h"

void RegisterClasses() {
    engine::RegisterClasses();
    RegisterAccountClasses();
    RegisterAnimakerClasses();
    RegisterAssetsClasses();
    RegisterCommerceClasses();
    RegisterComponentsClasses();
    RegisterConfigClasses();
    RegisterChatClasses();
    RegisterCoreClasses();
    RegisterEditorClasses();
    RegisterGamesClasses();
    RegisterHomeClasses();
    RegisterHubClasses();
    RegisterInteractionClasses();
    RegisterInventoryClasses();
    RegisterMediaClasses();
    RegisterNpcClasses();
    RegisterAvatarClasses();
    RegisterPlayerClasses();
    RegisterRoomClasses();
    RegisterSceneClasses();
    RegisterServerClasses();
    RegisterSocialClasses();
    RegisterTasksClasses();
    RegisterUgcClasses();
    RegisterUiClasses();
    RegisterVehiclesClasses();
    RegisterDevtoolsClasses();
    // The name is tested before the call because it may be null, and calling a null address would
    // end the program right at the start.
    if (RegisterTourClasses)
        RegisterTourClasses();
    // BGK needs its namespace here, while UpdateScreen lies outside of any.
    engine::RegisterTypes<brask::BGK, UpdateScreen>();
    tolvasdk::PlatformStandIn::Install(); // here, so that it is there before anybody asks for it
}
