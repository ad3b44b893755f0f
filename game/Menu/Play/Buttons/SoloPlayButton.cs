/*
 * Keeps the mode and region labels out of sight until a search runs, and asks for the mode on each
 * idle click by opening the dialog from Play(region).
 */
using Korvanth.Vashmere.Matchmaking;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>The play button of a player without a party. Each click opens the choice of modes, with the last choice selected.</summary>
public sealed class SoloPlayButton : PlayButton
{
    protected override void PrepareOptionsButton() => OptionsButton.Hide();

    protected override void Play(PhotonServer region)
    {
        ArgumentNullException.ThrowIfNull(region);
        GameModeSelectController.Instance!.Open(
            Texts.Get("Common/Select"),
            OptionsButton.PlayOptions,
            options =>
            {
                if (options == null)
                    return;
                // Stored before the search is requested, so the options button has the mode to
                // show when StartSearching makes it visible.
                ApplyPlayOptions(options);
                Play(region, options);
            }
        );
    }

    public override void StartSearching(bool showState)
    {
        base.StartSearching(showState);
        ShowChoice(true);
    }

    public override void StopSearching()
    {
        base.StopSearching();
        // Runs even when the base method returned early because no search was running.
        ShowChoice(false);
    }

    private void ShowChoice(bool visible)
    {
        OptionsButton.SetVisible(visible);
        RegionLabel.SetVisible(visible);
    }
}
