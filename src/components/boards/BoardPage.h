// FitBoardPage: the pages of boards are made for 2400x1080, and scaled as a whole on screens of another shape.
// Upright ones have room for those whose `bg` is upright there.
#pragma once

void FitBoardPage(Node& frame, float scale); // of the screen's height
