// RawIconBtn: a button that shows a picture of a scene, and keeps its file until that goes to the server.
#pragma once

namespace engine {
class Button;
class Picture;
class Texture;
} // namespace engine

class RawIconBtn final : public Behaviour {
    DESCRIBED(RawIconBtn)

    void Init(const Callback<Ref<RawIconBtn>>& clicked); // empty again
    void GetData(const std::string& jpeg);
    void Clear();
    const std::string& Bytes() const { return getbytes; } // "": there is none yet

protected:
    void Created() override;
    void Destroyed() override { Clear(); }

private:
    Callback<Ref<RawIconBtn>> clickevent;
    std::string getbytes;
    Ref<engine::Texture> texture_;
    // From the template.
    Ref<engine::Picture> capture_icon;
    Ref<engine::Button> capture_btn;
};
