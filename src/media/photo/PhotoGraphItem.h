// PhotoGraphItem: something to choose for a photo, as PhotoGraphForm lists it.
#pragma once

#include "assets/download/DownType.h"

namespace engine {
class Button;
class Icon;
class Label;
class Picture;
class Texture;
} // namespace engine

class PhotoGraphItem final : public Behaviour {
    DESCRIBED(PhotoGraphItem)

    // A picture of the photo studio, or an icon of the content server.
    void ShowPicture(const std::string& url);
    void ShowBackdrop(const std::string& url); // fills the cell
    void ShowIcon(const std::string& icon);
    void SetIocn(const Ref<engine::Texture>& texture); // the user's own
    void ShowMark(const std::string& icon);            // of the theme, in place of a picture
    void ShowName(const std::string& name);
    Ref<engine::Texture> Shown() const; // none until it is there
    void SetChosen(bool isChosen) { Chosen->SetActive(isChosen); }
    bool IsChosen() const { return Chosen->IsSwitchedOn(); }

    int part = 0;   // of the photo
    std::string id; // "" takes away what is there
    Callback<> put;

    // From the template.
    Ref<engine::Button> Choose;

private:
    Ref<engine::Picture> Photograph;
    Ref<engine::Icon> Mark;
    Ref<engine::Label> Name;
    Ref<Node> Chosen;
};
