// SayWhy: a toast with what the server has against something, or with `otherwise` when it doesn't say. Of an answer that
// never came the user has read already.
//
//   SayWhy(refusal, "赠送失败"); // translated
#pragma once

void SayWhy(const Json& refusal, const std::string& otherwise);
