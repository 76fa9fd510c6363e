// LeaveQuestion: what becomes of somebody's work, or game, when they leave it. One at a time: a new one takes the place of
// the old.
//
//   LeaveQuestion::Ask(leave, {this, &Editor::Save});
#pragma once

class LeaveQuestion {
public:
    // The callback that it gets hears whether all is surely saved; if not, the user stays. None: there is no such
    // button.
    using Save = Callback<Callback<bool>>;
    // Over all pages, unless there is a `parent`.
    static void Ask(const Callback<>& leave, const Save& save = {}, const Ref<Node>& parent = {});
    // Whoever is on their way elsewhere goes `on` by themselves if the game ends before they answer.
    static void AskInGame(const Callback<>& leave, const Callback<>& on = [] {});
    static void GameIsOver();                             // nobody has to be asked any more
    static void AskWhileWriting(const Callback<>& leave); // a post
    static void AskAboutFilm(const Callback<>& leave);    // which is nowhere else
    // For who is sent elsewhere: closes the question. Returns what would have followed if they had agreed to leave.
    static Callback<> Close();
    // There is nothing to lose any more. Returns whether the question was still open.
    static bool TakeBack(const Callback<>& leave);
};
