#include "game/app/game_app.h"

int main(int count, char** arguments) {
    return tarmavox::RunGame(count > 1 ? arguments[1] : "");
}
