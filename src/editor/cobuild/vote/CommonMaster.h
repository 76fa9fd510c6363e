// CommonMaster: one of the two cards of a vote: a work, its author and its score. A tap votes for it.
#pragma once

#include "editor/cobuild/vote/PkList.h"

class FilmScreen;
namespace engine {
class Label;
class Picture;
class Progress;
} // namespace engine

class CommonMaster final : public Behaviour {
    DESCRIBED(CommonMaster)

    void DownLoad(PkType kind, const Shared<PkList>& entry);
    bool IsLoading() const; // its picture, or its film
    void EndWait();         // hides the sign that something loads
    void Onclick() { tapped(this); }
    void SelectSucceed(bool isChosen); // marks it after the vote
    void Free();                       // takes the mark away
    void SendScore(const std::string& text);
    void Stop(); // its film

    Listeners<Ref<CommonMaster>> tapped;
    bool isClicked = false; // it has its vote

private:
    void Tint(Colour colour, float alpha);

    Ref<engine::Picture> bg, headPhoto, Photo;
    Ref<FilmScreen> image;
    Ref<engine::Label> username, score;
    Ref<engine::Progress> star;
    Ref<Node> Loading;
};
