#include "assets/cache/PTController.h"

DESCRIBE(PTController, CSingletion<PTController>)

void PTController::Netstatistics(const std::string& protocol, int size, float time) {
    jsonData.Append(
        Json::Object({{"protocol", protocol}, {"size", float(size) / 1024}, {"time", time}}));
}

void PTController::DownLoadstatistics(const std::string&, int, float, statisticsType) {
    NotYetBuilt();
}
