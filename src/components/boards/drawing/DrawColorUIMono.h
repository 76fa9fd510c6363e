// DrawColorUIMono: a colour to paint with, of which the page has several: a button in that colour and, for some, a
// panel with further ones that unfolds.
#pragma once

namespace engine {
class Button;
} // namespace engine
class DrawingSurface;
class MoxColorPick;
class PictureColoringComponet;

class DrawColorUIMono final : public Behaviour {
    DESCRIBED(DrawColorUIMono)

    static void ClickGame(const Ref<Node>& mark); // shows it in place of the one before

    // Who gets the colour.
    Ref<DrawingSurface> drawingSettings;
    Ref<PictureColoringComponet> pcc;

protected:
    void FirstRun() override;

private:
    void Unfold(bool open);
    void Take(Colour colour);
    void Choose();

    static inline PerWorld<Ref<Node>> m_clickGame; // the mark that shows
    bool firstClick = false;                       // chosen from the start
    Ref<engine::Button> m_selectCol_but;
    Ref<Node> m_click_game;                  // its mark
    Ref<engine::Button> m_open_but, closing; // unfold the panel, and fold it
    Ref<Node> panel, swatches;               // the latter has one child for each colour
    Ref<MoxColorPick> picker;                // for all others
};
