// PhotoGraphForm: the page of photo mode.
#pragma once

class PhotoGraphForm {
public:
    // When the user closes it; `returnHome` shows the hub then.
    static void SetCloseCallBack(const Callback<>& closed, bool returnHome);
};
