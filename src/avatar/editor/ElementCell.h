// ElementCell: how a thing to choose looks in the avatar editor's lists: its picture, its name, and its price unless
// the user owns it. The cells are the component "goods".
#pragma once

class ElementListData;
namespace VantaClient {
class CustomRoleController;
}

class ElementCell {
public:
    static void Show(const Ref<Node>& cell, const ElementListData& element);
    static bool IsForSale(const ElementListData& element);   // and not yet the user's
    static bool IsForAdvert(const ElementListData& element); // the same for watching one
    // Whether the avatar has it on, or just looks like that.
    static bool IsWorn(const ElementListData& element,
                       const VantaClient::CustomRoleController& role);
};
