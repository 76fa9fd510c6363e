// Hand: does in this client what tools/hand tells it, a line on the standard input for each step; Hand.cpp lists them.
// An answer ends with the line "done", or "failed: " and why. Between the steps the client stands still: "frame" lets
// it go on.
//
// Places are those of its pictures, which are smaller than the screen, from their upper left corner.
#pragma once

#include "app/Attention.h"
#include "tour/Tour.h"

#include <sstream>

class Hand {
public:
    explicit Hand(const std::string& folder) : tour_(folder) {}
    void Obey(); // until the input ends

private:
    using Line = std::istringstream; // what is left of it
    using Step = std::function<void(Hand&, Line& line)>;
    static const std::map<std::string, Step> steps;

    void Frame(Line&);
    void Down(Line& line);
    void Move(Line& line);
    void Up(Line& line);
    void PressKey(Line& line);
    void ReleaseKey(Line& line);
    void Type(Line& line);
    void TellWords(Line&);
    void TellButtons(Line&);
    void GoToRoom(Line& line);
    void TakePicture(Line& line);
    void Sleep(Line&);
    void Wake(Line& line);
    void LoseLink(Line&);
    void SignIn(Line& line);

    Vector2 ReadPlace(Line& line) const;

    Tour tour_;
    Attention attention_;
    Vector2 beside_; // where the last picture shows this screen, after that of another client
};
