/*
 * Passes a chosen colour to both the drawing surface and the colouring part, whichever of them is
 * set. Swatches and the picker go through Take, which colours the button and clicks it. The
 * button's own fill is thus the one place where the choice is kept, and Choose reads it from
 * there.
 */
#include "components/boards/drawing/DrawColorUIMono.h"

#include "components/boards/colouring/PictureColoringComponet.h"
#include "components/boards/drawing/DrawingSurface.h"
#include "components/boards/drawing/MoxColorPick.h"
#include "engine/controls/Button.h"
#include "engine/ui/Picture.h"

DESCRIBE(DrawColorUIMono, Behaviour,
         FIELDS(firstClick, m_selectCol_but, m_click_game, m_open_but, closing, panel, swatches,
                picker))

void DrawColorUIMono::ClickGame(const Ref<Node>& mark) {
    // The mark is shared by all colours of the world, so choosing one hides the mark of another.
    // The old one is hidden first, so that choosing the same colour twice leaves its mark showing.
    if (auto before = std::exchange(*m_clickGame, mark))
        before->SetActive(false);
    if (mark)
        mark->SetActive(true);
}

void DrawColorUIMono::FirstRun() {
    m_selectCol_but->clicked.Add({this, &DrawColorUIMono::Choose});
    if (m_open_but)
        m_open_but->clicked.Add({this, [this] { Unfold(true); }});
    if (closing)
        closing->clicked.Add({this, [this] { Unfold(false); }});
    // Each child becomes a button, and its own fill is the colour that it gives.
    if (swatches)
        for (const auto& swatch : swatches->Children())
            swatch->GetOrAdd<engine::Button>()->clicked.Add(
                {this, [=, this] {
                     Unfold(false);
                     Take(swatch->Get<engine::Picture>()->Fill().top);
                 }});
    if (picker)
        picker->changed.Add({this, &DrawColorUIMono::Take});
    // Comes after Choose was added above, or this first click would choose nothing.
    if (firstClick)
        m_selectCol_but->Click();
}

void DrawColorUIMono::Unfold(bool open) {
    if (panel)
        panel->SetActive(open);
    // The button that unfolds the panel shows only while the panel is folded.
    if (m_open_but)
        m_open_but->ThisNode().SetActive(!open);
}

void DrawColorUIMono::Take(Colour colour) {
    if (picker)
        picker->SetColour(colour);
    // The fill must be set before the click, because Choose reads the colour from it.
    m_selectCol_but->Shape()->SetFill(colour);
    m_selectCol_but->Click();
}

void DrawColorUIMono::Choose() {
    if (m_click_game)
        ClickGame(m_click_game);
    const Colour colour = m_selectCol_but->Shape()->Fill().top;
    if (drawingSettings)
        drawingSettings->SetPenColour(colour);
    if (pcc)
        pcc->SetColor(colour);
}
