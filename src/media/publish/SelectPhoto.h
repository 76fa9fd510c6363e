// SelectPhoto: the panel on which a photo from the phone is fitted into a square before it is posted. A page that
// offers that uses the template Media/SelectPhoto:
//
//   selectphoto->OpenView(photo); // a texture that the panel ends
#pragma once

namespace engine {
class Texture;
}
class PhotoFrame;

class SelectPhoto final : public Behaviour {
    DESCRIBED(SelectPhoto)

    void OpenView(const Ref<engine::Texture>& photo);
    void SureClick(); // on to the page that posts it
    void CloseClick();

protected:
    void Destroyed() override;

private:
    Ref<PhotoFrame> frame; // from the template
    Ref<engine::Texture> curtexture;
};
