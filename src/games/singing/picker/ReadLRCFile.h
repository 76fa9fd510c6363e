// ReadLRCFile: the words of a song from a file in the LRC format, line by line with the time. The one that is sung shows
// with its neighbours.
#pragma once

namespace engine {
class Label;
}

class ReadLRCFile final : public Behaviour {
    DESCRIBED(ReadLRCFile)

    void GetLrcFile(const std::string& path); // shows it from its start
    void Clear();
    void PauseMusic() { runs_ = false; }
    void ResemMusic(int position); // in milliseconds

    struct Line {
        float time = 0; // in seconds
        std::string text;
    };
    static std::vector<Line> Parse(std::string_view file); // by time

protected:
    void PerFrame() override;

private:
    void ShowLine(int line);

    std::vector<Line> lines_;
    float place_ = 0;
    int shown_ = -1;
    bool runs_ = false;

    // From the template.
    float offest = 0; // each line comes so much earlier after the one before
    Ref<engine::Label> txtUP, txtMid, txtDown;
};
