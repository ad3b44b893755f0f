/*
 * Shows the scene's mission as JSON and saves it to the backend on a click. At the start it signs
 * in with the first test account and unlocks the save button only if that account is a tester.
 * Otherwise the label tells which Uid to add.
 */
using Korvanth.Vashmere.Missions.Configuration;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;
using Korvanth.Zenk.GameEvents;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Tools;

/// <summary>Publishes the mission that is defined in its scene. The backend accepts missions only from testers.</summary>
public sealed class GameMissionGenerator : Component
{
    /// <summary>The code by which a season's challenges refer to the mission.</summary>
    [Field]
    public string Code = "";

    [Field]
    public GameMission GameMission = new();

    [Field]
    public ZenkEnvironment ZenkEnvironment;

    private static readonly Log _log = Log.GetLogger(nameof(GameMissionGenerator));

    [Field]
    private Button _saveButton = null!;

    [Field]
    private Label _missionText = null!;

    protected override async void OnStarted()
    {
        _missionText.Text = Json.Write(GameMission, indent: true);
        // Stays locked until the sign-in has succeeded, so a failure, which is only logged, leaves
        // it locked.
        _saveButton.Interactable = false;
        _saveButton.Clicked += () => _ = AsyncDialogs.AsyncComplete(Save());
        try
        {
            await TestAccounts.SignIn(ZenkEnvironment, TestAccounts.Load()[0].Token);
            _saveButton.Interactable = TesterUtility.IsTester();
            if (!_saveButton.Interactable)
                _missionText.Text =
                    $"Only testers can save missions. Add \"{ZenkPlayerService.Instance!.Player!.Uid}\" to \"Testers\" in the backend's "
                    + "settings (backend.json), and start again.";
        }
        catch (Exception failure)
        {
            _log.Error(failure, this);
        }
    }

    public async Task Save()
    {
        // Serialized anew on each save, so changes made since the start are sent although the
        // label still shows the earlier text.
        var action = Json.Write(GameMission);
        _log.Info(action);
        _log.Info("Saving...");
        await ZenkGameEventService.Instance!.SaveChallengeDefinitionAsync(Code, action, GameMission.TargetPoints);
        _log.Info("Success");
    }
}
