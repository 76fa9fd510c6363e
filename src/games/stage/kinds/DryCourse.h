// Nobody swims in a stage: what water there is on its course only looks like it.
#pragma once

void DryCourse(Node& stage);
