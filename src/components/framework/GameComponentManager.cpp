/*
 * Collects the elements of a scene as they are created and answers searches among them by category
 * or by tag. OnAddElement is the way in: it fills both lists and has certain elements made into
 * build objects. Elements may end while the lists still hold them, so the searches test each
 * reference before using it. CheckPlayerDis goes through the same list to switch colliders and
 * effects by their distance from the avatar.
 */
#include "components/framework/GameComponentManager.h"

#include "building/BuildObject.h"
#include "building/BuildObjectType.h"
#include "components/framework/SceneElement.h"
#include "components/rules/TagComponent.h"
#include "core/events/LoadWatcher.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/Particles.h"
#include "engine/physics/Collider.h"
#include "player/PlayerController.h"
#include "scene/document/ElementData.h"
#include "vehicles/VehicleBase.h"

namespace Mox_HL {

DESCRIBE(GameComponentManager, ManagerBase)

Ref<GameComponentManager> GameComponentManager::Instance() { return *newest_; }

void GameComponentManager::OnAwake() {
    ManagerBase::OnAwake();
    *newest_ = this;
    // Comes after newest_ is set, so whatever Init sets off can already reach this manager through
    // Instance.
    Init();
}
void GameComponentManager::Listen(bool on) {
    const Callback<Ref<SceneElement>, std::string> added(this, &GameComponentManager::OnAddElement);
    on ? LoadWatcher::On(MessageTypes::SceneElementCreateOk, added)
       : LoadWatcher::Off(MessageTypes::SceneElementCreateOk, added);
}
void GameComponentManager::OnClear() {
    ManagerBase::OnClear();
    elements.clear();
    tagcomponents.clear();
}

void GameComponentManager::OnAddElement(const Ref<SceneElement>& element,
                                        const std::string& scene) {
    // An element may be announced more than once; entering it again would return it twice from
    // searches and run CheckObjectTypr again.
    if (std::ranges::find(elements, element) != elements.end())
        return;
    elements.push_back(element);
    // The tag component is looked up only here, so one that joins the element later isn't found by
    // tag.
    if (auto tag = element->Get<TagComponent>())
        tagcomponents.push_back(tag);
    // An element without data stays in the list, but Which passes over it and it is never made
    // into a build object.
    if (element->elementData)
        CheckObjectTypr(element, scene);
}

// Two sorts of elements become build objects: message boards, photo walls and music boxes whose
// entry has a kind of its own, and beds that have neither a BuildObject yet nor a crop farm
// component.
void GameComponentManager::CheckObjectTypr(const Ref<SceneElement>& element,
                                           const std::string& scene) {
    const ElementData& entry = *element->elementData;
    const bool isUsed = entry.ismesagepan() || entry.isphotowall() || entry.ismusicbox();
    const bool isBed = BuildObjectType::IsOwnBed(element->ThisNode()) &&
                       !element->Get<BuildObject>() && !element->Has(ComponentClass::CropFarmSave);
    if (isBed || (isUsed && BuildObjectType::HasOwnKind(entry)))
        BuildObjectType::MakeBuild(element, scene, false);
}

// -- Finding them ----------------------------------------------------------------------------------------------------

template <class Test>
static List<Ref<SceneElement>> Which(const List<Ref<SceneElement>>& all, Test test) {
    // Keeps the order in which the elements were added, which makes GetComponentByCategory return
    // the earliest match.
    List<Ref<SceneElement>> found;
    for (const auto& element : all)
        if (element && element->elementData && test(*element->elementData))
            found.push_back(element);
    return found;
}

List<Ref<SceneElement>> GameComponentManager::GetDMMShapeComponents() const {
    auto shapes = Which(elements, [](const ElementData& entry) { return entry.isdmmshape(); });
    // Things that can't be seen are no disguise, such as areas.
    std::erase_if(shapes, [](const Ref<SceneElement>& thing) {
        // Renderers that are switched off count as well, so a shape that is merely hidden at the
        // moment stays in the list.
        return !thing->ThisNode().GetBelow<engine::Renderer>(Inactive::Include);
    });
    return shapes;
}
List<Ref<SceneElement>> GameComponentManager::GetComponentsByCategory(
    const std::string& category) const {
    return Which(elements, [&](const ElementData& entry) { return entry.Is(category); });
}
Ref<SceneElement> GameComponentManager::GetComponentByCategory(const std::string& category) const {
    auto found = GetComponentsByCategory(category);
    return found.empty() ? nullptr : found[0];
}

List<Ref<GameObjComponent>> GameComponentManager::GetComponentsByTag(
    const std::string& tag, const std::string& args) const {
    List<Ref<GameObjComponent>> found;
    // The tag must match exactly. With empty `args` the component's Value doesn't matter,
    // otherwise it must be equal too.
    for (const auto& component : tagcomponents)
        if (component && component->Tag == tag && (args.empty() || component->Value == args))
            found.push_back(component);
    return found;
}
Ref<TagComponent> GameComponentManager::GetComponentByTag(const std::string& tag,
                                                          const std::string& args) const {
    auto found = GetComponentsByTag(tag, args);
    // The cast back fits, as the list is filled from tagcomponents alone.
    return found.empty() ? nullptr : found[0].As<TagComponent>();
}

// -- What is far away ------------------------------------------------------------------------------------------------

static void SwitchColliders(const SceneElement& element, bool on) {
    // Colliders on the player layer are left as they are, even when they hang below an element, so
    // an avatar attached to it keeps its own.
    static const int Players = engine::Layers::Number("player");
    for (const auto& collider : element.ThisNode().GetAllBelow<engine::Collider>())
        if (collider->IsEnabled() != on && collider->ThisNode().Layer() != Players)
            collider->SetEnabled(on);
}
static void SwitchEffects(const SceneElement& element, bool on) {
    // Vehicles keep their effects at any distance.
    if (element.Get<Vehicle::VehicleBase>())
        return;
    for (const auto& particles : element.ThisNode().GetAllBelow<engine::Particles>())
        if (particles->IsPlaying() != on)
            on ? particles->Play() : particles->Stop();
}

// Does its work at most once per Pause, as it walks through everything below each element. At a
// distance of 15 the colliders are off and the effects on; at 25 both are off. The limits
// themselves count as far: at exactly 10 the colliders are off.
void GameComponentManager::CheckPlayerDis() {
    constexpr float CollidersFrom = 10, EffectsFrom = 20;
    constexpr double Pause = 0.33;
    auto avatar = OwnPlayer();
    if (!avatar || engine::Clock::SinceStart() - checkTime < Pause)
        return;
    checkTime = engine::Clock::SinceStart();
    for (const auto& element : elements) {
        if (!element)
            continue;
        float distance = (element->ThisNode().Position() - avatar->ThisNode().Position()).Length();
        SwitchColliders(*element, distance < CollidersFrom);
        SwitchEffects(*element, distance < EffectsFrom);
    }
}

} // namespace Mox_HL
