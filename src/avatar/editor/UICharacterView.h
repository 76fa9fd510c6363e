// UICharacterView: the page of the avatar editor, over the stage on which the user's avatar stands. What is chosen goes to
// UICharacterController.
// Not in use yet: GetElementTypeToggle.
#pragma once

#include "avatar/body/Slots.h"
#include "avatar/editor/CharacterTopFunctionDefine.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Toggle;
}
class CharacterCreateElementListPanel;
class CharacterElementListPanel;
class ColorPick;
class CustomRoleDialogData;
class DingzhiActionPanel;
class ElementListData;
class ElementTypeListData;
class ElementTypeListPanel;
class PaintFingerController;
class ShapePanel;
class SuiitDialogView;
class TopFunctionListPanel;
namespace VantaClient {
class RoleCustomData;
}

class UICharacterView : public brask::uikit::BaseView {
    DESCRIBED(UICharacterView)
    UICharacterView()
        : BaseView({.mPrefabPath = "Character/UICharacter", .mCovers = Covers::Pages}) {}
    using Element = Shared<ElementListData>;
    using Kind = Shared<ElementTypeListData>;
    using Toggle = Ref<engine::Toggle>;

    void OnCreate() override;
    void OnActive() override;
    void OnUncovered() override;
    void OnDeactive() override;
    void OnDestroy() override;

    bool backToMy = true; // to the user's own page, or else to the hub; also an opener's choice
    bool ChickIsShow() const;
    void Save(const Callback<bool>& done);    // false: there are changes still
    void WhenDressed(const Callback<>& then); // with what was tapped last, which is what is kept

    // -- For the controller --------------------------------------------------------------------------------------
    void OpenElementTypeList(const List<Kind>& types);
    virtual void OpenElementList(const List<Element>& elements, int page);
    void OpenCreateList(const List<Element>& elements, int page);
    virtual void CloseElementList();
    void SwitchCurElementType(ECharacterTopFuntionType type);
    void ShowKind(ECharacterTopFuntionType page, VantaClient::ECustomStyple type, int kind);
    void RefreshCurElementType();             // fetches it again
    void RefreshElementTypeToggle(int index); // chooses that kind
    Toggle GetElementTypeToggle(int index) const;
    void HideBottom(); // the kinds
    virtual void RefreshElementTypeRedpoint();
    void ShowElementLoading(bool show);
    void ShowRefused(const Callback<>& again); // a button in place of the list
    void MarkWorn();                           // the cells of what the avatar has on
    void OpenDialog(const Shared<CustomRoleDialogData>& data);
    void OpenDingzhiActionPanel(const Element& element, const Toggle& toggle);

    // -- Shaping and colours: UICharacterShaping.cpp -------------------------------------------------------------
    void UpdateZidingyiSelect(const Kind& data);
    void SwitchZidingyiView(bool zidingyi);
    void InitZidingyi(bool zidingyi, bool typeiscustom);
    void HideTiaoseban();
    void EndPalette(); // and forgets a colour that was only tried
    Ref<ShapePanel> m_ZidingyiPanel;

    bool isPanelLow = false; // the sheet covers little of the avatar

protected:
    using Page = ECharacterTopFuntionType;
    void ShowPages(const std::vector<Page>& pages, Page first);
    virtual void Begin();      // with its first page
    virtual void OnNobody() {} // the avatar can't be had
    virtual void OnClickBack();
    virtual void OnClickConfirm();
    void OnClickBackMask();
    void BackToHome();
    static void OnRefused(const Json& reply); // a save

    Ref<Node> BackBtn, ConfirmBtn, SkipBtn;
    bool mIsCreate = false;

private:
    void OnClickSave();
    void SaveNow(const Callback<bool>& done);
    Routine IEWhenDressed(Callback<> then);
    void OnLeave(bool isSaved);
    void UpdateState();

    // UICharacterTouch.cpp
    void InitTouch();
    void ShootRay(Vector2 pixel);

    void InitShaping();
    void InitColorPanel();
    void MarkColour();
    void ShowTiaoseBan();
    void SeeAll(); // of the avatar
    void CloseShaping();

    Ref<TopFunctionListPanel> m_TopFuncPanel;
    Ref<ElementTypeListPanel> m_ElementTypePanel;
    Ref<CharacterElementListPanel> m_ElementPanel;
    Ref<CharacterCreateElementListPanel> m_CreatePanel;
    Ref<SuiitDialogView> m_DialogView;
    Ref<DingzhiActionPanel> m_DingzhiPanel;
    Ref<PaintFingerController> mTouch;
    Ref<Node> m_ZidingyiSelect, colorPanel, clickBackMask, ElementLoading;
    Ref<Node> SaveBtn, UndoBtn, RedoBtn;
    Ref<ColorPick> TiaoSeBan;

    Callback<> again_;
    // That shows, and that showed when another page came over it.
    std::optional<Page> page_, before_;
    // The kind that was tapped on the avatar.
    std::optional<std::pair<VantaClient::ECustomStyple, int>> wanted_;
    Shared<VantaClient::RoleCustomData> unsaved_; // while the page is hidden
    int createStep = 0;                           // of a new user: face, then clothes
};
