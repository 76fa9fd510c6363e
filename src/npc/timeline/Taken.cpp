/*
 * Counts for each thing how many Taken objects hold it, switches it off with the first and on
 * again with the last. An object lists its own things and undo steps in things_, while the counts
 * and the state from before are shared in `world`. Take and LetGo change the counts, and Switch
 * passes a change on to the function for that thing.
 */
#include "npc/timeline/Taken.h"

#include "components/CLoadComponent.h"
#include "player/CameraController.h"
#include "player/HeldCamera.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/hud/RefreshSceneSliderUi.h"
#include "ui/stack/HiddenPages.h"
#include "ui/stack/RoomButtons.h"

namespace {
struct World {
    std::map<Taken::What, int> holders;
    bool steered = true, lived = true; // before the controls were taken
    Ref<Player> player;                // the avatar that they belong to
    Ref<PlayerCamera> rig;
    HeldCamera camera;
    Ref<Node> wheel; // the buttons of a vehicle
    HiddenPages room;
    RoomButtons buttons;
};
PerWorld<World> world;
} // namespace

// Hides the vehicle's buttons, which also stops it.
static void ShowWheel(bool shows) {
    if (world->wheel)
        world->wheel->SetActive(shows);
}

bool Taken::IsScreenShown() {
    auto& holders = world->holders;
    // Either kind of holder is enough to hide the screen. A thing that nobody has asked for yet
    // counts as 0.
    return holders[Taken::Screen] + holders[Taken::SceneUi] == 0;
}
bool Taken::FreeUser() {
    auto uses = CLoadComponent::GetInstance();
    if (!uses->IsInGame() || !uses->HasAvatar())
        PlayerController::GetInstance()->EndUse();
    // Asked again, as EndUse may have freed the avatar.
    return !uses->HasAvatar();
}
void Taken::OnWheel(const Ref<Node>& buttons) {
    world->wheel = buttons;
    // The screen may be taken already when the buttons come, so they follow its state at once.
    ShowWheel(IsScreenShown());
}

// Works everything out from the counts, so it serves all three things that touch the screen, taken
// or given back.
static void ShowScreen() {
    const bool shows = Taken::IsScreenShown();
    shows ? world->room.Show() : world->room.HideButtons();
    ShowWheel(shows);
    auto buttons = Node::FindBehaviour<RefreshSceneSliderUi>(Inactive::Include);
    if (!buttons)
        return;
    // The way out stays while the screen is hidden, unless somebody holds WayOut as well.
    buttons->KeepWayOut(!shows && world->holders[Taken::WayOut] == 0);
    if (!shows)
        buttons->HideUI(); // also lets go of the stick
}

static void SwitchControls(bool on) {
    auto controller = PlayerController::GetInstance();
    if (!on) {
        controller->PutGunAway(); // first, as it gives the controls back
        // What was off before is noted, so that giving back doesn't switch on more than was taken.
        world->steered = controller->IsContorl.IsOn();
        world->player = controller->roles();
        world->lived = world->player && world->player->IsEnabled();
        if (world->player) {
            world->player->StopMove();
            world->player->SetEnabled(false);
        }
        controller->IsContorl = false;
        return;
    }
    // This is the avatar noted at the taking, not the present one, and it may be gone by now.
    if (world->player && world->lived)
        world->player->SetEnabled(true);
    if (world->steered)
        controller->IsContorl = true;
}

static void SwitchCamera(bool on) {
    if (!on) {
        PlayerController::GetInstance()->PutGunAway();
        world->rig = CameraController::GetInstance()->GetPlayerCamera();
    }
    // The rig is the one found at the taking. If there was none, nothing was held and nothing is
    // given back.
    if (!world->rig)
        return;
    world->rig->SetEnabled(on);
    on ? world->camera.GiveBack() : world->camera.Hold(HeldCamera::Zoom::Usual);
}

static void Switch(Taken::What what, bool on) {
    switch (what) {
    case Taken::Screen:
    case Taken::SceneUi:
    case Taken::WayOut: return ShowScreen();
    case Taken::Controls: return SwitchControls(on);
    // HoldIf gets the opposite of `on`: the buttons are held while they are taken.
    case Taken::Buttons: return world->buttons.HoldIf(!on, RoomButtons::Moves);
    case Taken::Camera: return SwitchCamera(on);
    }
}

bool Taken::Has(What what) const {
    return std::ranges::any_of(things_, [=](const Thing& thing) { return thing.what == what; });
}

void Taken::Take(What what) {
    // One object counts once for a thing, so holders counts objects, not calls. With two of them
    // the count goes 1, 2, 1, 0, and Switch runs only at the first 1 and at 0.
    if (Has(what))
        return;
    things_.push_back({what, {}});
    if (++world->holders[what] == 1)
        Switch(what, false);
}

static void LetGo(Taken::What what) {
    if (--world->holders[what] == 0)
        Switch(what, true);
}

void Taken::GiveBack(What what) {
    // Lets go only if it was held here; otherwise the count would drop for somebody else's hold.
    if (std::erase_if(things_, [=](const Thing& thing) { return thing.what == what; }) > 0)
        LetGo(what);
}

void Taken::Hide(const Ref<Node>& node) {
    if (!node || !node->IsSwitchedOn())
        return;
    node->SetActive(false);
    Until({node, [node] { node->SetActive(true); }});
}

void Taken::Own(const Ref<Node>& node) {
    Until({node, [node] { Destroy(node); }});
}

void Taken::Until(Callback<> undo) { things_.push_back({{}, std::move(undo)}); }

void Taken::GiveBack() {
    while (!things_.empty()) {
        // Leaves the list before it is undone, so an undo step that leads back here can't run
        // twice.
        Thing last = std::move(things_.back());
        things_.pop_back();
        last.what ? LetGo(*last.what) : last.undo();
    }
}
