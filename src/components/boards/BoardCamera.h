// BoardCamera: brings the room's camera in front of a board, so that its surface lies exactly below a part of the page.
// It goes back when this is destroyed.
//
//   camera = BoardCamera::Look(&ThisNode(), &sheet->ThisNode());
//   Destroy(camera);
#pragma once

class HeldCamera;

class BoardCamera final : public Behaviour {
    DESCRIBED(BoardCamera)

    enum class People { Seen, Hidden }; // hidden where the user stays in front of the board

    // The board has a surface "pm". None when it hasn't, or there is no camera.
    static Ref<BoardCamera> Look(const Ref<Node>& board, const Ref<Node>& onScreen,
                                 People people = People::Seen);

protected:
    void FirstRun() override; // only then the page has its places
    void Destroyed() override;

private:
    Ref<Node> surface_, onScreen_;
    int layers_ = 0; // what the camera saw before
    std::shared_ptr<HeldCamera> held_;
};
