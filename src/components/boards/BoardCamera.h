// BoardCamera: brings the room's camera in front of a board, so that its surface lies exactly below a part of the page.
// It goes back when this is destroyed.
//
//   camera = BoardCamera::Look(&ThisNode(), &sheet->ThisNode());
//   Destroy(camera);
#pragma once

class BoardCamera final : public Behaviour {
    DESCRIBED(BoardCamera)

    // The board has a surface "pm". None when it hasn't, or there is no camera.
    static Ref<BoardCamera> Look(const Ref<Node>& board, const Ref<Node>& onScreen);

protected:
    void FirstRun() override; // only then the page has its places
    void Destroyed() override;

private:
    Ref<Node> surface_, onScreen_;
};
