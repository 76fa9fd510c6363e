// DrawPaintMono: the page on which one draws, or colours a picture, and shows the result to everybody in the room.
#pragma once

#include "room/Whereabouts.h"
#include "ui/stack/HiddenPages.h"

class DrawingSurface;
class PictureColoringComponet;
struct CFG_Vantor_Paint;
namespace engine {
class Button;
class Texture;
class Toggle;
} // namespace engine

class DrawPaintMono final : public Behaviour, public Whereabouts {
    DESCRIBED(DrawPaintMono)

    static Ref<Whereabouts> Touched(); // the open page, if there is something on it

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

    void Ask(const Callback<>& agreed) override; // a team may take along somebody who is drawing
    void Leave(const Callback<>& left) override;
    bool IsPlace() const override { return false; }

protected:
    void Created() override;
    void FirstRun() override;
    void Enabled() override;
    void Disabled() override;

private:
    void Sure();
    void Cancel();
    void OnAnswer(bool isSure);
    void Close();
    void Refresh(); // which buttons can be used
    bool IsTouched() const;
    void LoadPicture(const Shared<CFG_Vantor_Paint>& picture);
    void Finish(const std::string& bytes, int width, int height);
    void Failed();

    HiddenPages room_; // it shows behind the page, without its buttons
    Ref<engine::Button> m_SureButton, m_CancelButton, m_BrushClearButton, Undo, Redo;
    Ref<engine::Toggle> m_drawFont_toggle, Eraser; // the pen or the eraser
    Ref<engine::Toggle> Thin, Middle, Thick;
    Ref<Node> forDrawing; // the tools; colouring has no use for them, nor for steps back
    Ref<DrawingSurface> drawable;
    Ref<PictureColoringComponet> piccolor;

    Callback<std::string> callback;
    DrawPaintColor drawPaintColor = DrawPaintColor::picture;
    int opening_ = 0;     // what was asked for another one comes too late
    bool isOpen_ = false; // several fingers may tap in one frame
    bool isUploading_ = false;
    bool mayWipe_ = false, isWiped_ = false; // see OfferWipe
    Callback<> leave_;                       // what follows if they leave their drawing
};
