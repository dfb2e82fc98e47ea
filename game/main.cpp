/*
 * Passes the arguments after the program's name to RunGame and returns its result.
 */
#include "game/app/start_up.h"

int main(int count, char** arguments) {
    return tarmavox::RunGame(tarmavox::CommandLine({arguments + 1, arguments + count}));
}
