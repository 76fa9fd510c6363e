// ObjListView: the catalogue of things that people place in their home and in scenes: kinds, their parts, and the things of
// one part, or those that were searched for. A page brings it in with the class of its editor, above all that it covers;
// what shows of it stands at the bottom, and its filters at the side:
//
//   /Goods: {use: Editor/Goods, SceneObjListView: }
#pragma once

#include "core/module/MoxForm.h"
#include "core/util/LastChosen.h"
#include "editor/catalogue/ScreenMenuView.h"
#include "net/http/SharedCall.h"

class BuildObject;
class ItemData;
class ObjPlacing;
class buyitemview;
namespace engine {
class Button;
class CanvasGroup;
class InputField;
class ListRow;
class ListView;
class Picture;
class Toggle;
class ToggleGroup;
} // namespace engine

class ObjListView : public MoxForm {
    DESCRIBED(ObjListView)

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;
    void Hide();                                                       // down to its rows of kinds
    void Screen(const Shared<ScreenMenuView::ScreenData>& screenData); // none: shows everything
    void SetInput(bool enabled); // whether kinds can be chosen
    void SetGuide(const std::string& key) {
        guidekey = key;
    } // where the guide stands, for the server

    Listeners<> picked; // other things show, or one comes along: the page drops its selection

    void OnSearch(const std::string& text);
    void ShowScreenMenu();
    void ShowKinds(); // instead of the parts of one
    void Load();      // asks again for what failed

    // -- What its things ask for -----------------------------------------------------------------------------------------
    void OnClickGobjItem(const Shared<ItemData>& thing);
    void GetDropItem(const Shared<ItemData>& thing, int finger);
    void Buy(const Shared<ItemData>& thing);

protected:
    // Which kind is chosen as it opens, and which part with a kind, if any.
    virtual std::optional<int> FirstKind() const { return {}; }
    virtual std::optional<int> FirstPart() const { return 0; }
    virtual void OnKinds() {}  // came, and the first one is chosen
    virtual void OnThings() {} // of another part show now
    virtual void OnPlaced(const Shared<ItemData>&, const Ref<BuildObject>&) {} // none for a sky

    void OnAwake() override;
    void Listen(bool on) override;
    void Refresh(std::optional<int> kind); // shows the kinds, and chooses that one
    void Choose(int index);                // of the row that shows
    void Choose(const std::string& id);
    std::string guidekey;

private:
    void Begin();
    std::vector<Ref<engine::Toggle>> Chips() const;
    void InitData();
    void GetInitData(const Json& reply);
    void ClearSearch(); // clears the filters, too
    void EndScreen();   // clears the filters, also in the menu
    void OnClickButton(const Json& type);
    void OnClickSubButton(const Json& part);
    void RefreshTypeItems(int element_third_type_id, const std::string& search_content);
    void AskThings(Asking how);
    void GetThirdTypeData(const std::string& question);
    void OnRefreshDecorateList();
    void OnSaved(const Json& reply);
    void AskAnew();
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);
    void FillRow(const Json& items, const std::string& level, const Callback<Json>& act);
    void ShowFailed(bool failed);
    void SetExpanded(bool expanded);

    std::string sceneid;
    Json curelement_types, curelement_styles, curelement_tags, curelement_buy_types,
        curelement_order_types;
    Json type_; // the chosen kind
    Shared<ScreenMenuView::ScreenData> mscreenData;
    SharedCall::Form asked_;               // what was asked last
    Map<std::string, Json> jsdatadic;      // the things that came, by what was asked
    Map<std::string, LastChosen> answers_; // whichever was asked for last
    std::string shown_;                    // of these
    engine::Tween height_;
    bool isMenuFilled_ = false;
    Ref<ObjPlacing> placing;
    Ref<engine::ToggleGroup> Row; // of kinds, or of the parts of one

    // From the template.
    Ref<ScreenMenuView> menuView;
    Ref<buyitemview> buyitem;
    Ref<engine::ListView> mrect;
    Ref<engine::InputField> Search;
    Ref<engine::Picture> KindPicture;
    Ref<engine::CanvasGroup> Kind, Head;
    Ref<engine::Button> Filter, Failed;
    Ref<Node> Bar, Open, Chip, Nothing;
};
