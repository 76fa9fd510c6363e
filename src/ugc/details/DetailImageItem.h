// DetailImageItem: a small picture on a scene's page. A tap shows it large.
#pragma once

namespace engine {
class Picture;
class Texture;
} // namespace engine

class DetailImageItem final : public Behaviour {
    DESCRIBED(DetailImageItem)

    void SetData(const std::string& url, const Callback<Ref<engine::Texture>>& open);
    void BtnClick();

private:
    Ref<engine::Picture> RawImage;
    Callback<Ref<engine::Texture>> open_;
};
