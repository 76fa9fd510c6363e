#include "chat/managers/HorizonMangeScroll.h"

#include "chat/panel/CommonChatSystemProxy.h"
#include "engine/base/Text.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/PictureLoader.h"

#include <algorithm>

DESCRIBE(HorizonMangeScroll, Behaviour, FIELDS(head))

void HorizonMangeScroll::Change(const ManagerUserData& user) {
    auto known = std::ranges::find(CommonList, user.userid, &ManagerUserData::userid);
    if (!user.select)
        std::erase_if(CommonList, [&](const auto& one) { return one.userid == user.userid; });
    else if (known == CommonList.end())
        CommonList.push_back(user);
    else
        *known = user;
    Show();
}
void HorizonMangeScroll::CleatUSer() {
    CommonList.clear();
    Show();
}

void HorizonMangeScroll::Show() {
    ThisNode().SetActive(!CommonList.empty());
    auto parent = head->Parent();
    for (Node* old : std::vector(parent->Children()))
        if (old != &*head)
            DestroyNow(old);
    for (const auto& user : CommonList) {
        auto one = head->CopyAs(user.userid, parent);
        one->SetActive(true);
        auto picture = one->Get<engine::Picture>();
        PictureLoader::ShowHead(picture, user.avatar, user.userid);
    }
}

void HorizonMangeScroll::RemoveUserLists(const Callback<>& done) {
    std::vector<std::string> ids;
    for (const auto& user : CommonList)
        if (!CommonChatSystemProxy::IsDeciding(user.userid)) // the server is being asked already
            ids.push_back(user.userid);
    if (ids.empty())
        return;
    CommonChatSystemProxy::UndoManager(engine::Join(ids, ","), ids, done);
}
