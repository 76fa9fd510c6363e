/*
 * Connects the panel's switches, found by the names of their nodes, to functions that turn kinds
 * of things in the room off and on. Created runs SetInit, which adds the lasting listeners and
 * ends with SetUpdate; that one fits the effect switches to the room's volume and runs again after
 * each preset. Some switches reach only what is below the node of RefreshSceneSpawn, others search
 * everywhere. Hidden water is the one thing that has to be remembered, in `hidden_`.
 */
#include "scene/quality/PerformmanceTest.h"

#include "building/BuildObject.h"
#include "components/framework/SceneElement.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Light.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Volume.h"
#include "engine/ui/Label.h"
#include "engine/video/VideoPlayer.h"
#include "player/PlayerController.h"
#include "player/hud/RefreshSceneView.h"
#include "room/RoomSync.h"
#include "scene/RefreshSceneController.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/quality/QualityManager.h"
#include "scene/quality/TestCrowd.h"

DESCRIBE(PerformmanceTest, Behaviour, FIELDS(roomid))

using engine::Effect, engine::Toggle, engine::Volume;

static Ref<Volume> RoomVolume() { return Node::FindBehaviour<Volume>(Inactive::Include); }

// The room's own things; none in a room that is a whole bundle.
static Ref<Node> Things() {
    // Inactive nodes count too: the switch "scenes" turns this very node off and must find it
    // again to turn it on.
    auto spawn = Node::FindBehaviour<RefreshSceneSpawn>(Inactive::Include);
    return spawn ? &spawn->ThisNode() : nullptr;
}

template <class T>
static void Enable(bool on) {
    if (auto things = Things())
        for (const auto& thing : things->GetAllBelow<T>())
            thing->SetEnabled(on);
}
// Switches whole nodes, whereas Enable switches only the component. So the search has to include
// inactive nodes, or it would not find what it turned off before.
template <class T>
static void Activate(bool on) {
    if (auto things = Things())
        for (const auto& thing : things->GetAllBelow<T>(Inactive::Include))
            thing->ThisNode().SetActive(on);
}

// -- Its life ----------------------------------------------------------------------------------------------------

void PerformmanceTest::Open() {
    // The page is there only while a room is shown, so the command may come without one.
    const auto& page = RefreshSceneController::GetInstance()->refreshSceneView;
    if (!page)
        return Log::Warning("there is no room to measure");
    auto opener = page->Frame()->FindDeep("closeBBB");
    opener->SetActive(true);
    opener->Get<Toggle>()->SetOn(true);
}

void PerformmanceTest::Created() {
    SetInit();
    // The listener hears of later rooms; the id that is known already is read once by hand.
    Watcher::On(RoomSync::ptroomid, {this, &PerformmanceTest::SetRoomid});
    SetRoomid(RoomSync::GetInstance()->sceneId);
}

void PerformmanceTest::SetActive(bool show) {
    // The crowd is deleted while the panel is still active, and only when it hides.
    if (!show)
        ThisNode().FindDeep("Crowd")->Get<TestCrowd>()->DelAll();
    ThisNode().SetActive(show);
}

void PerformmanceTest::SetRoomid(const std::string& id) { roomid->SetText(id); }

// -- Switches -----------------------------------------------------------------------------------------------------

Ref<Toggle> PerformmanceTest::Find(const char* toggle) const {
    // Nothing is checked here, so each name passed in must be that of a node in the panel that has
    // a Toggle.
    return ThisNode().FindDeep(toggle)->Get<Toggle>();
}
// Takes a plain function pointer, which a lambda with captures can't become. Listeners that need
// `this` or a preset's number are therefore added directly in SetInit.
void PerformmanceTest::When(const char* toggle, void (*change)(bool on)) {
    Find(toggle)->changed.Add({this, change});
}

// Water is a surface of larger models: the pond's, the pool's.
void PerformmanceTest::ShowWater(bool on) {
    // What was hidden earlier is put back first, even when water is to be hidden again, so the
    // list never loses a material. Models that have gone meanwhile are skipped.
    for (const auto& [model, surface, material] : std::exchange(hidden_, {}))
        if (model)
            model->SetMaterial(material, surface);
    if (on)
        return;
    for (const auto& model : Node::FindBehaviours<engine::Renderer>(Inactive::Include))
        for (int i = 0; i < int(model->Materials().size()); ++i)
            if (auto material = model->GetMaterial(i); material && material->Name() == "water") {
                // The slot is kept with the material, as one model may have several: with stone in
                // slot 0 and water in slot 1, only slot 1 is emptied and later refilled.
                hidden_.push_back({model, i, material});
                model->SetMaterial({}, i);
            }
}

void PerformmanceTest::SetInit() {
    When("lights", [](bool on) {
        for (const auto& light : Node::FindBehaviours<engine::Light>())
            light->SetEnabled(on);
    });
    Find("water")->changed.Add({this, &PerformmanceTest::ShowWater});
    When("players", [](bool on) {
        if (const auto& avatar = OwnPlayer())
            avatar->ThisNode().SetActive(on);
    });
    When("scenes", [](bool on) {
        auto things = Things();
        if (!things)
            return;
        things->SetActive(on);
        // Without the things the user would fall.
        PlayerController::GetInstance()->EnableCharacterController(on);
    });
    When("sceneelement", &Enable<SceneElement>);
    When("furnitureobject", &Enable<BuildObject>);
    When("effect", [](bool on) {
        // The nodes are activated before the search below, which looks at active ones only, so
        // that it finds the particles to start.
        Activate<engine::Particles>(on);
        if (auto things = Things(); things && on)
            for (const auto& particles : things->GetAllBelow<engine::Particles>())
                particles->Play();
    });
    When("video", &Activate<engine::VideoPlayer>);
    When("secondarymotion", [](bool on) { QualityManager::Instance()->SetSecondaryMotion(on); });
    // The switches "q1" to "q6" stand for the ids 0 to 5, so "q3" sets preset 2. A switch also
    // reports when it goes off, which is ignored here.
    for (int preset = 0; preset < 6; ++preset)
        Find(("q" + ToText(preset + 1)).c_str())->changed.Add({this, [=, this](bool on) {
                                                                   if (!on)
                                                                       return;
                                                                   QualityManager::Instance()
                                                                       ->SetQuality(preset);
                                                                   // The preset may change the state of the room's
                                                                   // volume, so the switches are read from it again.
                                                                   SetUpdate();
                                                               }});
    When("houqi", [](bool on) {
        if (auto volume = RoomVolume())
            volume->SetEnabled(on);
    });
    SetUpdate();
}

void PerformmanceTest::SetUpdate() {
    auto volume = RoomVolume();
    // In a room without a volume this switch and those of the effects disappear.
    Find("houqi")->ThisNode().SetActive(bool(volume));
    if (volume)
        Find("houqi")->SetOnSilently(volume->IsEnabled());
    // Fits one switch to one effect. An effect that is missing or not active now shows as off and
    // can't be pressed.
    auto effect = [&](const char* name, const Shared<Effect>& known) {
        auto toggle = Find(name);
        toggle->ThisNode().SetActive(bool(volume));
        bool isThere = known && known->active;
        // SetUpdate runs repeatedly, so without this each preset would add one more listener. It
        // removes them all, so no other code can keep a listener on these switches.
        toggle->changed.Clear();
        toggle->SetOnSilently(isThere);
        toggle->SetInteractable(isThere);
        // The listener holds its own share of the effect, so the effect lives as long as the
        // listener does.
        if (isThere)
            toggle->changed.Add({this, [known](bool on) { known->active = on; }});
    };
    // Without a volume a default set of effects takes its place, so the calls below need no check
    // of their own.
    const auto effects = volume ? volume->effects : engine::Effects();
    effect("bloom", effects.bloom);
    effect("tonemapping", effects.tonemapping);
    effect("ColorAdjustments", effects.colourAdjustments);
    effect("WhiteBalance", effects.whiteBalance);
    effect("Vignette", effects.vignette);
    effect("ChannelMixer", effects.channelMixer);
    effect("SplitToning", effects.splitToning);
    effect("LiftGammaGain", effects.liftGammaGain);
}
