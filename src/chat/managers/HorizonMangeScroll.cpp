/*
 * Shows one head per given user by copying a sample node, after removing the copies of the call
 * before.
 */
#include "chat/managers/HorizonMangeScroll.h"

#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(HorizonMangeScroll, Behaviour, FIELDS(head))

void HorizonMangeScroll::Show(const std::vector<VerctorMangerScroll::VerticalUserSet>& users) {
    ThisNode().SetActive(!users.empty());
    auto parent = head->Parent();
    // Goes over a copy of the children, as DestroyNow changes the real list. The sample is spared
    // because new heads are copied from it.
    for (Node* old : std::vector(parent->Children()))
        if (old != &*head)
            DestroyNow(old);
    for (const auto& user : users) {
        auto one = head->CopyAs(user.userid, parent);
        one->SetActive(true);
        auto picture = one->Get<engine::Picture>();
        PictureLoader::ShowHead(picture, user.avatar, user.userid);
    }
}
