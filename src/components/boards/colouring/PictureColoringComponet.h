// PictureColoringComponet: the part of the drawing page where one colours a picture, which stands in the room as a
// PictureColoringComponent. A tap fills a region with the chosen colour. Its template is UI/DrawPaint/Colouring.
//
//   area->SetColor(Theme::Current().Colour("accent"));
//   area->SetData(level);
//   area->ResetZoom();
//   area->GetPictureColor()->Texture() // the picture as it is coloured now, in its own size; none before it is there
#pragma once

#include "components/boards/colouring/LevelData.h"

namespace engine {
class Picture;
}
class PictureArea;

class PictureColoringComponet final : public Behaviour {
    DESCRIBED(PictureColoringComponet)

    static Ref<PictureColoringComponet> Instance() { return *instance_; } // the newest one

    Listeners<> changed; // there is a picture, or another colour in it

    void SetData(const Shared<LevelData>& level); // shows it as soon as it is read
    void StartLevel(const Shared<LevelData>& level);
    void SetColor(Colour colour) { selectColor = colour; } // for the next taps
    Ref<engine::Picture> GetPictureColor() const;
    void ResetZoom();       // all of it shows
    void Clear();           // nothing does
    void TellMissing();     // to the user, who waits for a picture
    bool IsTouched() const; // the picture has a colour
    Shared<LevelSaveData> GetLevelSaveData(const std::string& levelId);

    void OnPixelClicked(int x, int y); // of the picture, from its lower left corner

    Colour selectColor = Colour::White;
    Shared<LevelData> activeLevelData;

protected:
    void Created() override;

private:
    bool ColorRegion(int region);

    static inline PerWorld<Ref<PictureColoringComponet>> instance_;
    Ref<PictureArea> pictureArea;
    Map<std::string, Shared<LevelSaveData>> levelSaveDatas;
};
