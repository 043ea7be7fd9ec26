// Measures what drawing the world costs: many boxes, all in sight of one camera.
#pragma once

// Prints what a frame takes in our own code, draw calls and allocations. Gives the exit code of the program.
int runBench(int boxes);
