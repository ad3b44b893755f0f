/*
 * Forwards clicks on its two buttons to the delegates that its owner sets, and shows matchmaking
 * progress in the same label as the disconnect notice.
 */
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>Replaces the play button while the player can still rejoin an unfinished ranked match.</summary>
public sealed class ReconnectButton : View, IMatchmakingProgress
{
    [Field]
    private Button _abandonButton = null!;

    [Field]
    private Button _reconnectButton = null!;

    [Field]
    private Label _stateInfoText = null!;

    public Action? AbandonRequested { get; set; }
    public Action? ReconnectRequested { get; set; }
    public Action? CancelAction { get; set; }

    public void Initialize()
    {
        _abandonButton.Clicked += () =>
        {
            // The request goes out before the cancellation, so a CancelAction that
            // AbandonRequested sets or clears already counts in the next line.
            AbandonRequested?.Invoke();
            CancelAction?.Invoke();
        };
        _reconnectButton.Clicked += () => ReconnectRequested?.Invoke();
    }

    public override void Show()
    {
        base.Show();
        // Progress texts overwrite this label, so each Show puts the notice back.
        _stateInfoText.Text = Texts.Get("RankedMatchmaking/DisconnectTitle");
    }

    public void SetAbandonVisible(bool visible) => _abandonButton.SceneObject.SetActive(visible);

    /// <summary>
    /// Locks both buttons at once, so neither request can be clicked while the other is being
    /// handled.
    /// </summary>
    public void SetBusy(bool busy) => _abandonButton.Interactable = _reconnectButton.Interactable = !busy;

    public void OnMatchmakingProgress(PhotonServer region, int ping, string text) => OnMatchmakingProgress(text);

    public void OnMatchmakingProgress(string text) => _stateInfoText.Text = text;
}
