// UnsavedWork: what an editor held when the client went to sleep. Phones end apps that sleep, so the user is asked about it
// the next time that the same work opens.
//
//   UnsavedWork work{"place " + sceneid};
//   work.Keep(json);                               // in AppPaused()
//   work.Forget();                                 // it is saved now, or the user left it
//   if (Json last = work.Last(); !last.IsNull())   // at the next opening
//       question_ = UnsavedWork::Offer(answer);    // it goes with the page
#pragma once

class UnsavedWork {
public:
    explicit UnsavedWork(const std::string& name = "");

    void Keep(const Json& work);
    void Forget();     // what was kept in this run; Last() stays until the user has answered
    Json Last() const; // what an earlier run left, or null
    void ForgetLast();
    // For what is saved already, and was perhaps once more on another phone.
    static constexpr const char* ReplacesNewer = "之后在别的设备上保存的修改会被替换";
    // `answer` hears whether they want it. Below the question stands `more`.
    static Ref<Node> Offer(const Callback<bool>& answer, const std::string& more = "");

private:
    std::string path_; // "" when nothing can be kept
    bool isKept_ = false;
};
