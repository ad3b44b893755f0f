/*
 * Fills one row of a mission list and passes clicks on its buttons to ExecuteHandler. SetChallenge
 * stores the mission, so a reused row starts the one it shows now. Progress and completion come
 * from the providers if they are set, otherwise from the mission itself.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.GameEvents;

namespace Korvanth.Vashmere.Missions;

/// <summary>A mission with its progress, its reward, and a button that starts a fitting match.</summary>
public class BattlePassMissionView : View
{
    [Field]
    private Label _rewardText = null!;

    [Field]
    private Label _description = null!;

    [Field]
    private Label _progressText = null!;

    [Field]
    private Image _progressImage = null!;

    [Field]
    private Button _executeButton = null!;

    /// <summary>The button for missions of the gold pass. If it is missing, they use the other button.</summary>
    [Field]
    private Button? _executeGoldPassButton;

    [Field]
    private SceneObject? _goldPassLocked;

    [Field]
    private Image _missionCompletedIndicator = null!;

    private ZenkGameChallenge? _challenge;

    public Action<ZenkGameChallenge>? ExecuteHandler { get; set; }

    /// <summary>Returns the progress of a mission by its id. Null uses the progress known to the backend.</summary>
    public Func<string, int>? CurrentPointsProvider { get; set; }
    public Func<string, bool>? IsCompletedProvider { get; set; }

    protected Label RewardText => _rewardText;

    protected override void OnCreated()
    {
        _executeButton.Clicked += Execute;
        if (_executeGoldPassButton != null)
            _executeGoldPassButton.Clicked += Execute;
    }

    private void Execute()
    {
        // Until SetChallenge has run there is no mission, and a click does nothing.
        if (_challenge != null)
            ExecuteHandler?.Invoke(_challenge);
    }

    public virtual void SetChallenge(ZenkGameChallenge challenge, bool hasGoldPass)
    {
        _challenge = challenge;
        // The fallback applies only if no provider is set. A provider's result is used as it is,
        // even 0.
        var points = CurrentPointsProvider?.Invoke(challenge.Id) ?? challenge.CurrentPoints;
        var isCompleted = IsCompletedProvider?.Invoke(challenge.Id) ?? challenge.IsCompleted();
        _rewardText.Text = $"+ {challenge.EventPoints}";
        _description.Text = challenge.Description ?? "";
        _progressText.Text = $"{points}|{challenge.TargetPoints}";
        // The cast avoids integer division: 3 of 12 points fill 0.25 of the bar, not 0.
        _progressImage.Fill = points / (float)challenge.TargetPoints;

        // A mission without a key item, with an id below 1, is open to players without the gold
        // pass.
        var isFree = challenge.KeyItemDefinitionId < 1;
        var look = GameEventManager.Instance.GetDefinition();
        _missionCompletedIndicator.Color = _description.Color = isFree ? look.FreePassColor : look.GoldPassColor;
        _missionCompletedIndicator.SceneObject.SetActive(isCompleted);
        var hasOwnButton = _executeGoldPassButton != null;
        // At most one of the two buttons and the lock is visible. A gold mission uses its own
        // button if there is one, otherwise this one, and needs the pass either way. Without the
        // pass it shows the lock, and a completed mission shows none of them.
        _executeButton.SceneObject.SetActive(!isCompleted && (isFree || !hasOwnButton && hasGoldPass));
        if (hasOwnButton)
            _executeGoldPassButton!.SceneObject.SetActive(!isCompleted && !isFree && hasGoldPass);
        if (_goldPassLocked != null)
            _goldPassLocked.SetActive(!isCompleted && !isFree && !hasGoldPass);
    }
}
