// ImageCardForm: the user's looks. One is worn; others can be put on or deleted.
#pragma once

#include "avatar/formshell/UGuiForm.h"

namespace VantaClient {

class CommonList;

class ImageCardForm final : public UGuiForm {
    DESCRIBED(ImageCardForm)

    void OnOpen(const Any& userData) override;
    void RefreshList();
    void OpenSelectSystemImage(); // for one more

private:
    void ShowCard(const Ref<Node>& cell, const Any& card);
    void UseUserImageCard(const std::string& mould_id, int gender);
    void DeleteUserImageCard(const std::string& mould_id);

    Ref<CommonList> ImageList;
};

} // namespace VantaClient
