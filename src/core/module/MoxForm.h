// MoxForm: the base of the screens and panels of games, editors and tools. It hears events while it
// is shown, and puts the screen back as it was when it closes. Overrides call the base's first.
// Not in use yet: DelayRefreshLayout.
#pragma once

class MoxForm : public Behaviour {
    DESCRIBED(MoxForm)

    void Init() { OnInit(); }
    virtual void ShowForm(const Any& args = {}); // remembers how the screen stands
    virtual void OpenForm();
    virtual void HideForm();
    virtual void CloseForm();
    virtual bool Visible() const { return visible; }
    virtual void SetVisible(bool show);

    void DelayRefreshLayout(const Ref<Node>& rect); // lays it out anew one frame later
    Routine DelayFrame(int frame, Callback<> action);

    void Created() final;
    void PerFrame() final { OnUpdate(); }

protected:
    virtual void OnAwake() {}
    virtual void OnGetUIChild() {} // finds the nodes inside
    virtual void AddListenerBtns() {}
    virtual void OnRegEvent() { Listen(true); }
    virtual void OnDisRegEvent() { Listen(false); }
    virtual void Listen(bool /*on*/) {} // all that it hears, in one list: see Hearing
    virtual void OnInit() {}
    virtual void OnUpdate() {}

    void RegEvent();
    void DisRegEvent();
    void SetScreenLandscapeLeft();
    void SetScreenLand(); // without touching the scalers
    void SetScreenPortrait();
    // What the three UI roots' scalers match: 0 the width, 1 the height.
    void SetWidthOrHeight(float size1, float size2, float size3);

    bool autorientation = true; // CloseForm turns the screen back
    bool reg = false;
    bool lastisLandscape = false;
    float lastHeight1 = 0, lastHeight2 = 0, lastHeight3 = 0;
    bool isLandscape = false;
    bool visible = false;

private:
    std::function<bool()> isSamePlace_ = [] { return true; }; // below it, since it opened
};
