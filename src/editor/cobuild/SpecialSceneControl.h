// SpecialSceneControl: a visit to a scene for building together: the marks of what people may paint there, the camera,
// and the way to a scene of one's own.
#pragma once

#include "core/Singleton.h"
#include "room/Whereabouts.h"

class CustomScenesData;
class LabelDataList;
class RoomData;
class SceneElement;
class SpecaMeshData;

class SpecialSceneControl final : public AnimatorEditor::SingleClass<SpecialSceneControl>,
                                  public Whereabouts {
    DESCRIBED(SpecialSceneControl)
    using Marks = List<Ref<LabelDataList>>;

    static void OnScene(const Shared<RoomData>& room, const Shared<CustomScenesData>& scene);
    static void Begin(const Shared<RoomData>& room, const Ref<Node>& scene); // for its RoomKind
    // Of every room that is built from its document; `isspe`: people paint it together.
    void SetValue(bool isspe, const std::string& scene_id, const Shared<CustomScenesData>& scene);
    bool IsThere() const { return isspecial; }
    static void OnPlaced(SceneElement& element); // for SceneElement
    void AddValue(const List<Shared<SpecaMeshData>>& parts, const Ref<SceneElement>& element);

    void SetOutline(const Ref<LabelDataList>& mark); // it was tapped
    void SetLabelStatus(bool isCloseLavel);          // hides the marks of what was painted
    void ForEachMark(const Callback<Ref<LabelDataList>>& call) const;
    void EnterSceneCameraSet();
    // What it shows lies in the middle of what a page leaves free, which covers that part of the picture at its right.
    void LookPast(float covered);

    // Buys what isn't paid for yet, and then saves. Without the paints there is no scene.
    void SaveSet(const std::string& pictureurl);
    void AddScenceID(const std::string& roomid); // asks whether to go there

    void Close(); // the visit is over

    static Ref<Whereabouts> Unsaved(); // none: nothing would be lost
    void Ask(const Callback<>& agreed) override;
    void Leave(const Callback<>& left) override;
    bool IsPlace() const override { return false; }

private:
    void BuyNext(const std::string& picture);
    void Save(const std::string& picture);
    void Enter(const Json& room);
    void LeaveCamera();

    Map<std::string, Map<int, Marks>> _dicScenesData; // by the things, and their parts from 0
    bool isspecial = false;
    bool isSaving_ = false;
    Shared<CustomScenesData> _sceneData;
    std::string sceneID;
    struct View {
        Vector3 place, angles;
        float fieldOfView;
    };
    std::optional<View> before_; // of the camera, within its rig
};
