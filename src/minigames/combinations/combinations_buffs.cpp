/*
 * Carries a buff of the combinations game from the tap to its effect on the field. A buff that
 * needs no pieces is sent as a command at once; the others put the game into a choosing state,
 * where taps on pieces gather the coordinates for the command. Carrying out the command checks
 * everything again, collects the cost, saves the field and then changes it. That saved state is
 * what a rewind restores, and there is only one, so a rewind reaches back a single step.
 */
#include "minigames/combinations/combinations_buffs.h"

#include "core/commands/game_action.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "minigames/board/mini_field_view.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;
using Kind = CombinationsBuff::Kind;

// ---- Using one ----

std::string_view CombinationsGame::reasonAgainst(const CombinationsBuff& buff) const {
    const std::vector<Piece*> pieces = field->pieces();
    // Counts the pieces that are still of the kind that gets spawned, comparing addresses of their
    // meta objects.
    const auto firstLevelObjects =
        std::ranges::count(pieces, spawnObject(), [](const Piece* piece) { return &piece->meta(); });
    switch (buff.kind) {
        case Kind::rewind:
            if (previousObjects_.exists()) return {};
            // currentUsingBuff_ isn't cleared after use, so it still names the last buff here. The
            // first text is for a rewind asked for right after another, the second for when there
            // has been nothing to take back.
            return currentUsingBuff_ == &buff ? "CombinationBanUseRewindBuffText1"
                                              : "CombinationBanUseRewindBuffText2";
        case Kind::remove:
        case Kind::swap:
            // With a single piece, removing would empty the field and swapping would find no
            // partner.
            return pieces.size() == 1 ? "CombinationBanUseBuffText" : "";
        case Kind::renew:
            // Renewing removes all first-level pieces, so there must be some, but not only those:
            // with 6 pieces, 2 of the first level are fine, while 0 or 6 are refused.
            if (firstLevelObjects == 0) return "CombinationBanUseRenewBuffText1";
            return firstLevelObjects == std::ssize(pieces) ? "CombinationBanUseRenewBuffText2" : "";
        default:
            return {};
    }
}

// It takes the place of one that still waits for its pieces.
void CombinationsGame::useBuff(const CombinationsBuff& buff) {
    if (!isPlayed()) return;
    // Comes before the check, so even a refused buff ends the choice for the earlier one.
    stopUsingBuff();
    if (const std::string_view reason = reasonAgainst(buff); !reason.empty()) {
        WindowProvider::showVuzuvuDialogWindow(localized(reason));
    } else {
        currentUsingBuff_ = &buff;
        if (buff.pieces == 0) return send(buff.command);
        status = Status::UseBuff;
        setFilterField(true);
    }
    WindowsManager::instance().refreshOpened();
}

void CombinationsGame::stopUsingBuff() {
    // Outside the choosing state nothing is touched, so no other status is overwritten with
    // Playing.
    if (status != Status::UseBuff) return;
    status = Status::Playing;
    if (selectedObject_) selectedObject_->setSelected(false);
    selectedObject_ = nullptr;
    setFilterField(false);
}

// For a buff of two pieces this gives 2, then 1 once the first is selected; outside the choosing
// state it is 0.
int CombinationsGame::piecesToChoose() const {
    return status == Status::UseBuff ? currentUsingBuff_->pieces - (selectedObject_ ? 1 : 0) : 0;
}

// Free cells are grey, as they can't be chosen.
void CombinationsGame::setFilterField(bool grey) {
    if (!field->view()) return;
    const FieldMatrix matrix = field->getFieldMatrix();
    for (int x = 0, place = 0; x < matrix.columns(); x++)
        for (int y = 0; y < matrix.rows(); y++) {
            // The sprites lie column by column, and place advances for empty and filled cells
            // alike: with 4 rows, cell (1, 0) is sprite 4.
            const auto& cell = field->view()->backSprites()[place++]->view();
            grey&& matrix.isEmpty(x, y) ? cell->applyGreyFilter() : cell->deleteGreyFilter();
        }
}

// ---- Choosing pieces ----

void CombinationsGame::onObjectSelected(MiniObjectBase& object) {
    if (status != Status::UseBuff || !currentUsingBuff_) return;
    auto& piece = static_cast<Piece&>(object);
    if (currentUsingBuff_->kind == Kind::upgrade && !piece.levelUpMeta())
        return WindowProvider::showVuzuvuDialogWindow(localized("CombinationBanUpgradeBuffText"));
    // A single piece needs no confirmation, so the tap sends the command.
    if (currentUsingBuff_->pieces == 1)
        return send(currentUsingBuff_->command, {{"object_x", piece.x()}, {"object_y", piece.y()}});
    // The first tap only marks a piece, and a different second one completes the pair. Tapping the
    // marked piece again gets past this check and unmarks it below.
    if (selectedObject_ && selectedObject_ != &piece)
        return send(currentUsingBuff_->command, {{"object1_x", selectedObject_->x()},
                                                 {"object1_y", selectedObject_->y()},
                                                 {"object2_x", piece.x()},
                                                 {"object2_y", piece.y()}});
    piece.setSelected(!piece.selected());
    selectedObject_ = piece.selected() ? &piece : nullptr;
    WindowsManager::instance().refreshOpened();
}

// ---- Its effect ----

namespace {

// Those that the command names.
std::vector<MiniGameCombinationsObjectBase*> chosenPieces(const CombinationsMiniFieldManager& field,
                                                          const GameAction& action, int count) {
    std::vector<MiniGameCombinationsObjectBase*> pieces;
    for (int number = 1; number <= count; number++) {
        // The names must match those that onObjectSelected sends: "object_x" for one piece,
        // "object1_x" and "object2_x" for two. A missing coordinate is read as -1.
        const std::string name = count == 1 ? "object" : fmt::format("object{}", number);
        pieces.push_back(
            field.pieceAt({action.urlVars.get(name + "_x", -1), action.urlVars.get(name + "_y", -1)}));
    }
    return pieces;
}

}  // namespace

void CombinationsGame::processLocalUseBuff(const CombinationsBuff& buff, GameAction& action) {
    // The rules are checked again here, since the field may have changed after the command was
    // prepared.
    if (!isPlayed() || !reasonAgainst(buff).empty()) return action.skip();
    const std::vector<Piece*> chosen = chosenPieces(*field, action, buff.pieces);
    // The test for null comes first and stops the rest, which dereferences chosen[0].
    const bool isChoiceGood = std::ranges::count(chosen, nullptr) == 0 &&
                              (buff.kind != Kind::swap || chosen[0] != chosen[1]) &&
                              (buff.kind != Kind::upgrade || chosen[0]->levelUpMeta());
    // The choice ends even if it turns out bad; otherwise the field would stay grey and wait for
    // pieces.
    stopUsingBuff();
    if (!isChoiceGood) return action.skip();
    // Reached only after all checks, so a skipped command collects no cost.
    RewardManager::instance().collectAllRequirements(
        CombinationsGameManager::gameMeta().objectStates[0]["drop"], fmt::format("use_{}", buff.name),
        action);
    action.events.push_back({fmt::format("combination_use_buff_{}", buff.name), "combinations_game"});

    if (GameContext::sound)
        GameContext::sound->playSound(buff.kind == Kind::upgrade ? Sounds::linesBallMerge
                                                                 : Sounds::linesBallMove);
    // Animations are finished before the state is saved, and the state is saved before the buff
    // changes anything.
    field->endAnimations();
    Json before = field->saveState();
    switch (buff.kind) {
        case Kind::remove:
            field->removeObject(*chosen[0]);
            break;
        case Kind::renew:
            for (Piece* piece : field->pieces())
                if (&piece->meta() == spawnObject()) field->removeObject(*piece);
            break;
        case Kind::upgrade:
            field->levelUpObject(*chosen[0]);
            break;
        case Kind::swap:
            CombinationsMiniFieldManager::exchange(*chosen[0], *chosen[1]);
            break;
        case Kind::align:
            field->align();
            break;
        case Kind::rewind:
            // Returns early so that the rewind itself isn't remembered; otherwise a second one
            // could undo the first.
            return rewind(action);
    }
    remember(std::move(before), Undoes::buff);
    field->startMoveAnimation();
}

// Replaces whatever was saved before. The kind is kept as well, because rewind treats a move
// differently from a buff.
void CombinationsGame::remember(Json before, Undoes what) {
    previousObjects_ = std::move(before);
    isMoveRewind_ = what == Undoes::move;
    lastMerged_.clear();
}

// The points of a move that is taken back stay, and aren't paid again.
void CombinationsGame::rewind(GameAction& action) {
    action.urlVars.set("is_move_rewind", isMoveRewind_);
    // Only a move that is taken back changes the steps; undoing a buff leaves them alone.
    if (isMoveRewind_) steps++;
    std::ranges::move(std::exchange(lastMerged_, {}), std::back_inserter(takenBack_));
    // Taking the saved state out leaves none behind, so reasonAgainst refuses another rewind until
    // something new is remembered. If the state can't be loaded, the game starts anew.
    if (!field->loadState(std::exchange(previousObjects_, {}))) startAnew();
}

}  // namespace wrenholt
