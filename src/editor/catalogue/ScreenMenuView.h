// ScreenMenuView: the menu at the side of a catalogue that says which of its elements show. It tells them with the
// event ElementScreen, a ScreenData or none.
//
//   /Filters: {use: Editor/ScreenMenu}
//   menu->SetData(subTypes, styles, tags, buyTypes, orderTypes); // as the catalogue's lists have them
//   menu->OpenForm();
//
// Not in use yet: RefreshTypes.
#pragma once

#include "editor/page/SidePanel.h"

class SwitchBtnManager;
class SwitchButton;
namespace engine {
class ScrollView;
}

class ScreenMenuView final : public SidePanel {
    DESCRIBED(ScreenMenuView)

    // What requests for elements ask with; unset doesn't matter.
    class ScreenData final : public Record {
        DESCRIBED(ScreenData)
        Text style_id, tag_ids; // with commas
        Text buy_type_id;       // "2" for the first price, "1" for the others
        Text order_type_id;     // "1" for the first order, "2" for the others
    };

    void CloseForm() override; // what was marked since it was last confirmed is forgotten

    void SetData(const Json& subTypes, const Json& styles, const Json& tags, const Json& buyTypes,
                 const Json& orderTypes);
    void RefreshStyles(const Json& styles);
    void RefreshTags(const Json& tags);
    void RefreshTypes(const Json& subTypes);

    void StartScreen(); // with what is chosen
    void ResetScreen(); // with everything
    void ClearChoice(); // forgets what was chosen
    std::string GetStyleArgs() const;
    std::string GetTagArgs() const;
    Shared<ScreenData> curscreendata; // as it was last confirmed

protected:
    void OnAwake() override;

private:
    void ShowConfirmed();
    static void Fill(const Ref<SwitchBtnManager>& row, const Ref<SwitchButton>& button,
                     const Json& items, const std::string& name);

    // From the template. Of types, styles and tags any number can be on.
    Ref<engine::ScrollView> mrect;
    Ref<SwitchBtnManager> typeswitch, styleswitch, tagswitch, priceswitch, orderswitch;
    Ref<SwitchButton> typebtn, stylebtn, tagbtn; // copied for each

    std::vector<std::pair<Ref<SwitchBtnManager>, Ref<SwitchButton>>> confirmed_; // what was on
};
