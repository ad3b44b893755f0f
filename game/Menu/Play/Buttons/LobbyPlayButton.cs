/*
 * Supplies the mode for a party's search: a known choice is played at once, and without one the
 * mode dialog opens first. PlayButton calls Play(region) on a click, and a choice confirmed in
 * SelectMode is stored through ApplyPlayOptions before the search is requested.
 */
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Zenk.Lobby;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>The play button of a party. The chosen mode is always visible next to it.</summary>
public sealed class LobbyPlayButton : PlayButton
{
    protected override void PrepareOptionsButton()
    {
        OptionsButton.Show();
        OptionsButton.Clicked = OpenModeSelect;
    }

    private void OpenModeSelect()
    {
        // A click during a search is ignored, so the player can't change the mode that is being
        // searched for.
        if (!IsSearching)
            SelectMode(OptionsButton.PlayOptions, ApplyPlayOptions);
    }

    protected override void Play(PhotonServer region)
    {
        ArgumentNullException.ThrowIfNull(region);
        if (OptionsButton.PlayOptions is { } known)
            Play(region, known);
        else
            SelectMode(
                null,
                options =>
                {
                    ApplyPlayOptions(options);
                    Play(region, options);
                }
            );
    }

    private static void SelectMode(PlayOptions? now, Action<PlayOptions> selected) =>
        GameModeSelectController.Instance!.Open(
            Texts.Get("Common/Select"),
            ZenkLobbyService.Instance!.CurrentLobby.Type,
            now,
            options =>
            {
                // Null means that nothing was chosen: the old options stay and no search starts.
                if (options != null)
                    selected(options);
            },
            hideTraining: true
        );
}
