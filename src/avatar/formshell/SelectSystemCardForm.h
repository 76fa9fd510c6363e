// SelectSystemCardForm: ready-made looks. The one that is tapped becomes one of the user's own, and they wear it.
#pragma once

#include "avatar/formshell/UGuiForm.h"

namespace engine {
class Picture;
}

namespace VantaClient {

class CommonList;
class UserMouldCustomData;
class UserMouldImageData;

class SelectSystemCardForm final : public UGuiForm {
    DESCRIBED(SelectSystemCardForm)

    static int OfferedGender(); // as the user's body is now
    static void ShowPicture(const Ref<engine::Picture>& picture, const UserMouldImageData& look);

    void OnOpen(const Any& canclose) override;
    void RefreshList();
    void TryToClose(); // who has no look yet stays

private:
    void ShowCard(const Ref<Node>& cell, const Any& card);
    void CreateNewImageCard(const std::string& mould_id);
    void Keep(const UserMouldCustomData& look);
    void Finish();
    void GiveUp(const Json& reply);

    Ref<CommonList> SystemList;
    Ref<Node> CloseBtn;
    Shared<UserMouldImageData> curSelect; // while it is made the user's
};

} // namespace VantaClient
