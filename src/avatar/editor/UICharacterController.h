// UICharacterController: the avatar editor: what is chosen in its lists goes onto the avatar, and each finished change is a
// step that can be taken back.
//
//   SendMessage(GameCustomEvent::OPEN_CHARACTER_VIEW, false); // true: for a new user
#pragma once

#include "avatar/editor/CharacterTopFunctionDefine.h"
#include "core/util/DateTime.h"
#include "room/Whereabouts.h"
#include "ui/mvc/BaseController.h"

enum class EnumUIView;
class CharacterElementListData;
class ColorPick;
class ElementListData;
class ElementTypeListData;
class UICharacterModel;
class UICharacterView;
namespace engine {
class Toggle;
}
namespace VantaClient {
class RoleCustomData;
enum class ECustomStyple;
} // namespace VantaClient

class UICharacterController final : public brask::uikit::BaseController, public Whereabouts {
    DESCRIBED(UICharacterController)
    using Element = Shared<ElementListData>;
    using Kind = Shared<ElementTypeListData>;
    using Toggle = Ref<engine::Toggle>; // of the cell

    static Ref<UICharacterController> GetInstance() { return instance; }

    // From a page of the hub, and back there. `isNew`: who has just come.
    static void OpenFromHub(bool isNew = false);
    static void OpenAt(int garments); // likewise, to put one of this ClothType on

    void Init() override;
    // Its page, or the older one.
    void Open(EnumUIView page, bool isNew);
    static void ToTellAnalytics(const char* from); // where it is opened from now
    bool ChickIsHave() const;                      // it is open, and seen
    Ref<UICharacterView> mView;
    void Ask(const Callback<>& agreed) override;
    void Leave(const Callback<>& left) override;

    std::string origin; // where it was opened from, for analytics
    bool isCreate = false;
    bool isZidingyi = false; // sliders and pads show in place of lists
    bool haveChange = false; // since it was opened, or saved
    void Changed();
    // For the end of a save that begins now: what was changed meanwhile isn't saved.
    Callback<> WhenSaved(const Callback<>& then);
    void BackAtSaved(); // a step has led to the look that is saved
    DateTime openTime;

    // -- What shows --------------------------------------------------------------------------------------------
    void SwitchTopFunction(ECharacterTopFuntionType type);
    // Shows what there is of this kind. `change`: another one than before.
    void SelectElemntType(const Kind& type, bool change);
    void ChangeZidingyi(bool on);
    void ShowElementLoading(bool isLoading);
    void SeeCurrent(); // as much of the avatar as the page leaves free

    // -- Changing the avatar -------------------------------------------------------------------------------------
    void SelectElement(const Element& element, const Toggle& toggle);
    void NewElementClick(const Element& element);                       // it isn't new any more
    void SelectAdElement(const Element& element, const Toggle& toggle); // costs a clip to watch
    void UnselectElement(const Element& element);
    void RemoveCloth(int typeid_);
    void TakeOff(); // whatever the kind that shows is
    void ChangeFace(const Element& element);
    void ChangeBlend(int id, float value);
    void ChangeBlend(float x, float y);
    void ChangeBlend(VantaClient::ECustomStyple type, int id, float x, float y = 0);
    void FinishBlend(); // the finger has let go
    void AddState(const std::string& id, const std::string& name = "");

    // The palette: what it shows is kept by ConfirmColor only.
    // Begins with the colour of that part. False: it has its natural one.
    bool InitColor(const Ref<ColorPick>& picker = {});
    void ChangeColor(float r, float g, float b, bool force);
    void ConfirmColor();
    void CancelColor();
    void DropColour(VantaClient::RoleCustomData& look); // the same in what is kept of the avatar

    // -- The user's own suits ------------------------------------------------------------------------------------
    void StartUploadDingzhi();
    void SaveDingzhiComplete();
    void OpenDingzhiPanel(const Element& suit, const Toggle& toggle);
    void ChangeDingzhiCloth(const Element& suit);
    void DeleteDingzhiCloth(const Element& suit);

private:
    void OnCharacterView(const Any& isCreated);
    void OnCloseCharacterView();
    void OnViewDestroyHandler() override;
    void UpdateElementTypeList(const Any& kinds);
    void UpdateElementList(const Any& list);
    void UpdateCamera(const Any& kind);
    void ShowRefused(const Any& again);
    void KeepTried();
    void AddStep(const std::string& id, const std::string& name);
    void OnCame(const std::string& id, const std::string& name); // what was on its way
    void PutOn(const Element& element);
    void OnAdvertClosed(const Element& element, const Toggle& toggle, bool isWatched);

    static inline Ref<UICharacterController> instance;
    Ref<UICharacterModel> mModel;
    std::optional<Vector4> beforeColor;
    int changes_ = 0;       // so far
    bool hasTried_ = false; // a shape or a colour, since the last step
};
