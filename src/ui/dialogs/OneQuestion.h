// OneQuestion: what other people ask the user: one question at a time, and one a person. The next one shows
// when the user has answered. `userId` is who the server says has asked, never what their message claims.
//
//   questions.Ask(userId, [=, this] { return &ShowCard(invitation)->ThisNode(); });
//   questions.Answered(); // in what its buttons call
#pragma once

class OneQuestion {
public:
    using Show = std::function<Ref<Node>()>; // puts it before the user; none: it is over already

    // Whoever waits for their turn and asks anew has changed their mind: only the last counts.
    void Ask(const std::string& userId, const Show& show);
    void Answered();
    void Forget(const std::string& userId); // they have left
    void Clear();                           // nobody is asked any more

private:
    void Next();

    Map<std::string, Show> waiting_;
    std::string asker_;
    Ref<Node> open_; // the asker's question. It may also go by itself, with its page.
};
