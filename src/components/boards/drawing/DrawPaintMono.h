// DrawPaintMono: the page on which one draws, or colours a picture, and shows the result to everybody in the room.
#pragma once

#include "components/boards/BoardPage.h"
#include "core/util/Latest.h"

class DrawingSurface;
class PictureColoringComponet;
struct CFG_Vantor_Paint;
namespace engine {
class Button;
class Texture;
class Toggle;
} // namespace engine

class DrawPaintMono final : public BoardPage {
    DESCRIBED(DrawPaintMono)
    DrawPaintMono() : BoardPage(GameCustomEvent::DrawPaintView_Close, "不保留这幅画吗？") {}

    enum class DrawPaintColor { picture, color }; // draws, or colours a picture

    // Begins anew. Without the id of a picture to colour it is a blank sheet, always of the same size.
    // `callback` gets the address of the result when it is on the server.
    void SetSpriteSize(Vector2 size, const std::string& picture,
                       const Callback<std::string>& callback);
    void SetSpriteSize(const Ref<engine::Texture>& texture, // to draw on it
                       const Callback<std::string>& callback);
    void OfferWipe(); // there is a picture on the board, which the user may take away for everybody
    void BrushClear();
    void UploadTexture(const std::string& bytes, int width, int height);

    void Ask(const Callback<>& agreed) override;

protected:
    void Created() override;
    void FirstRun() override;
    bool IsTouched() const override;

private:
    void Sure();
    void Refresh(); // which buttons can be used
    void LoadPicture(const Shared<CFG_Vantor_Paint>& picture);
    void Finish(const std::string& bytes, int width, int height);
    void Failed();

    Ref<engine::Button> m_SureButton, m_CancelButton, m_BrushClearButton, Undo, Redo;
    Ref<engine::Toggle> m_drawFont_toggle, Eraser; // the pen or the eraser
    Ref<engine::Toggle> Thin, Middle, Thick;
    Ref<Node> forDrawing; // the tools; colouring has no use for them, nor for steps back
    Ref<DrawingSurface> drawable;
    Ref<PictureColoringComponet> piccolor;

    Callback<std::string> callback;
    DrawPaintColor drawPaintColor = DrawPaintColor::picture;
    Latest opening_{this};
    bool isUploading_ = false;
    enum class Wipe { NotOffered, Offered, Done } wipe_ = Wipe::NotOffered; // see OfferWipe
    Callback<> leave_; // what follows if they leave their drawing
};
