/*
 * Plays through the search and confirmation of a match without a server. A click starts Play,
 * which sets the sound states, opens the dialog, waits for the real player, and then adds the
 * simulated confirmations one by one.
 */
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Tools;

/// <summary>Shows the confirmation of a ranked match in test builds, with nine simulated players.</summary>
public sealed class DialogTest : Component
{
    /// <summary>
    /// Includes the real player, who counts as confirmation 1; the simulated ones are 2 to 10.
    /// </summary>
    private const int Players = 10;
    private const float TimeLimit = 20;

    [Field]
    private ButtonEx _button = null!;

    protected override void OnCreated()
    {
        SceneObject.SetActive(ApplicationManager.TestBuild);
        _button.Clicked += () =>
        {
            // Looked up at the click. Without a dialog the method returns before it disables the
            // button, so the player can try again.
            var dialog = RankedConfirmationDialog.Instance;
            if (dialog == null)
                return;
            _button.Interactable = false;
            // The routine is started on CoroutineRunner, not on this component.
            CoroutineRunner.Instance.StartRoutine(Play(dialog));
        };
    }

    private IEnumerator Play(RankedConfirmationDialog dialog)
    {
        _button.Label!.Text = "SEARCHING...";
        SoundManager.Instance.SetGameSearchState();
        yield return new WaitSeconds(3);

        SoundManager.Instance.SetMatchFoundState();
        var isConfirmed = false;
        dialog.Open(TimeLimit, "Saltgate", Players);
        dialog.ConfirmAction = () =>
        {
            isConfirmed = true;
            dialog.UpdateConfirmations(1, true);
        };
        // Waits for the dialog to call ConfirmAction, which sets the captured variable. TimeLimit
        // goes only to the dialog and does not end this loop.
        while (!isConfirmed)
            yield return null;
        for (var confirmed = 2; confirmed <= Players; confirmed++)
        {
            // Nine pauses of 0.5 to 1.5 seconds make 4.5 to 13.5 seconds in total.
            yield return new WaitSeconds(Rand.Range(0.5f, 1.5f));
            dialog.UpdateConfirmations(confirmed, false);
        }
        dialog.MarkConfirmed();
    }
}
