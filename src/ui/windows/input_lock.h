// While there is one, nothing of the game's interface takes input. A window holds one while it goes away.
#pragma once

namespace wrenholt {

class InputLock {
public:
    InputLock();
    ~InputLock();
    InputLock(const InputLock&) = delete;
    InputLock& operator=(const InputLock&) = delete;
};

}  // namespace wrenholt
