// Plays the story as somebody would who follows the quest book. He knows what stands on his estate and what
// his barn holds, as one who looks; but all that he does, he does by taps, and else he lets time pass. He has
// no diamonds to spend, and earns what he lacks with orders and carrots.
#pragma once

namespace wrenholt {

class Session;

// Until that task of the story has been completed. Throws StepFailed if he gets stuck.
void playStory(Session& session, int lastTask);

}  // namespace wrenholt
