// SceneElement: a placed object of the scene, with its saved record and its components. An area that has a
// kind of component says how it is made, in its Classes.cpp:
//
//   SceneElement::Make(ComponentClass::TakeRideSave, &TakeRideComponent::InitObject);
//
// PAEditorComponentExtension does so for those that need nothing special.
#pragma once

#include "components/framework/ComponentClass.h"

class BuildsData;
class ElementData;
class GameObjComponent;
class SpecaMeshData;
struct SavedComponent;
namespace engine {
class ModelOutline;
} // namespace engine
namespace ObjComponentConfig {
class ComponentData;
} // namespace ObjComponentConfig

class SceneElement : public Behaviour {
    DESCRIBED(SceneElement)
    using ComponentData = ObjComponentConfig::ComponentData;

    // Makes a component of its kind. False: it doesn't count.
    using Maker = std::function<bool(const SavedComponent& saved)>;
    static void Make(ComponentClass kind, Maker maker);
    // For things that do something by what they are, such as pools: hears of each one that stands.
    static void WhenPlaced(void (*hear)(SceneElement&));

    // Once. Without a catalogue entry it is a part of the element above.
    void SetInfo(const Shared<BuildsData>& record, const Shared<ElementData>& entry,
                 bool isEditorScene, bool worldSpace);
    List<std::string> GetSaveComponent() const;
    // One name for each renderer, with commas; otherwise nothing changes.
    void SetMaterial(const std::string& names, const Callback<>& completed);
    // That all of it is tinted with.
    static std::optional<Colour> ColourOf(const BuildsData& record);
    void SetStroke(bool on);
    bool Has(ComponentClass kind) const { return kinds_.Contains(kind); }

    // -- All elements with a component of that kind -----------------------------------------------------------
    void AddThisPat(ComponentClass kind);
    static bool HaveComponent(ComponentClass kind);
    static List<Ref<SceneElement>> WithComponent(ComponentClass kind);
    static void ComponentClose(ComponentClass kind, bool isdata);
    static void ForgetAll(); // when a room is left

    static Ref<SceneElement> Find(const std::string& guid); // none when it isn't in the scene
    static void PlayAction(); // ends what the user's avatar does with things, as it moves away
    static inline PerWorld<bool> isClearAction; // meanwhile moving ends nothing

    List<Shared<SpecaMeshData>> specaMeshDatas; // set in the template of what people paint together
    std::string guid;                           // unique in the scene
    Shared<ElementData> elementData;
    Shared<BuildsData> buildsData;
    bool isEditorScene = false;
    Callback<> onAllLoaded; // the elements below it too
    bool isAllLoaded = false;
    List<Ref<GameObjComponent>> mcomponents;
    List<Shared<ComponentData>> ComDataTotal;

    template <class T>
    Shared<T> Settings() const { // the first of that kind, or none
        for (const auto& settings : ComDataTotal)
            if (auto found = settings.As<T>())
                return found;
        return {};
    }

protected:
    void Created() override;
    void Destroyed() override;

private:
    void Place(bool worldSpace);
    void LoadParts();
    struct Parts; // that are being placed
    void PlaceParts(const Shared<Parts>& parts);
    void ReadComponents();
    void AddComponent(const Shared<ComponentData>& record);
    void MarkWalls();
    void AddDynamicLod();
    void ShowMaterials(const std::vector<std::string>& names);
    void ShowColour();
    void TakeBack(const std::vector<engine::Behaviour*>& before);

    List<ComponentClass> kinds_;
    std::vector<std::string> unknown_; // settings that this client can't read; saved as they are
    std::vector<std::pair<Shared<ComponentData>, Json>> read_; // what else they had is saved, too
    Ref<engine::ModelOutline> outliner;
};
