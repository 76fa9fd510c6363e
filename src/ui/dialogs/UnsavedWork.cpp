#include "ui/dialogs/UnsavedWork.h"

#include "config/account/MainAccountData.h"
#include "engine/base/Ending.h"
#include "engine/controls/Button.h"
#include "engine/files/Files.h"
#include "ui/dialogs/HintBillboard.h"

using engine::Files;

// Each user of the phone has their own.
UnsavedWork::UnsavedWork(const std::string& name) {
    const std::string folder = Files::DataFolder() + "/unsaved";
    if (auto path = Files::Below(folder, Format("{0} {1}.json", OwnId(), name)); !name.empty())
        path ? void(path_ = *path) : Log::Error(path.error());
}

void UnsavedWork::Keep(const Json& work) {
    if (path_.empty())
        return;
    auto kept = Files::Write(path_, work.Write()); // at once: there may be no next frame
    isKept_ |= bool(kept);
    if (!kept)
        Log::Error(kept.error());
}

// Work is kept when the user is signed out or closes the client: they haven't given it up.
void UnsavedWork::Forget() {
    if (std::exchange(isKept_, false) && !engine::IsEverythingEnding())
        ForgetLast();
}

Json UnsavedWork::Last() const {
    if (isKept_ || !Files::IsFile(path_))
        return {};
    auto text = Files::Read(path_);
    auto work = text ? Json::Parse(*text) : engine::Failure(text.error());
    if (!work)
        Log::Error(work.error());
    return work.value_or(Json());
}

void UnsavedWork::ForgetLast() {
    if (path_.empty())
        return;
    if (auto removed = Files::RemoveFile(path_); !removed)
        Log::Error(removed.error());
}

Ref<Node> UnsavedWork::Offer(const Callback<bool>& answer, const std::string& more) {
    auto question = HintBillboard::Show_N("上次的修改没有保存，要找回来吗？", more, answer, true,
                                          0.2f, Colour::White, Colour::Clear, "找回来", "不要了");
    if (question) // a tap beside it, or the back key, would throw the work away
        Destroy(question->Find("Behind")->Get<engine::Button>());
    return question;
}
