using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Storage;

namespace Korvanth.Vashmere.Main.Season;

/// <summary>
/// Shows what the player has earned in the last ranked season. Once they have accepted it, it does not come again on any of their
/// devices.
/// </summary>
public sealed class SeasonRewardDialog : PopupTabController<SeasonRewardDialog>
{
    private const string KeyPrefix = "season_reward_s";
    private const float Delay = 1;

    /// <summary>The best rank of that season.</summary>
    [Field]
    private Label _maxRankText = null!;

    [Field]
    private InventoryPreviewImage _rewardIcon = null!;

    [Field]
    private CanvasGroup _glow = null!;

    [Field]
    private Label _rewardName = null!;

    /// <summary>Its text in the content is the form: {0} the new season.</summary>
    [Field]
    private Label _goodLuckText = null!;

    [Field]
    private Button _okButton = null!;

    private readonly CloudKeyValueStorage _storage = new();
    private string _goodLuckFormat = "";
    private ZenkInventoryItemDefinition _rewardDefinition = null!;

    private static string SaveKey => KeyPrefix + (SeasonIds.CurrentSeasonNumber() - 1);

    /// <summary>A player's file, under these names.</summary>
    public sealed class SaveParameters
    {
        public bool IsDialogWasShown;
    }

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _goodLuckFormat = _goodLuckText.Text;
        _okButton.Clicked += OnOk;
    }

    /// <summary>For the beginning of the menu.</summary>
    public void ShowIfNeeded()
    {
        if (
            SeasonIds.CurrentSeasonNumber() < 2
            || !GameEventManager.Instance.HasGameEvent()
            || GetRewardItem() is not { } item
            || WasShown()
        )
            return;
        _rewardDefinition = item.Definition!;
        CoroutineRunner.Instance.StartRoutine(OpenSoon());
    }

    private IEnumerator OpenSoon()
    {
        yield return new WaitSeconds(Delay);
        if (this != null)
            OpenIfClosed();
    }

    /// <summary>One that the player has looked at already is no news.</summary>
    private static ZenkInventoryItem? GetRewardItem() =>
        InventoryManager
            .Instance.GetItems()
            .FirstOrDefault(item => item.TestItemFlags() && item.Definition!.GetSeason() + 1 == SeasonIds.CurrentSeasonNumber());

    private bool WasShown()
    {
        try
        {
            return _storage.Load<SaveParameters>(SaveKey)?.IsDialogWasShown == true;
        }
        catch (System.Text.Json.JsonException failure)
        {
            EngineLog.Warning($"The season's reward is shown again: {failure.Message}", Name);
            return false;
        }
    }

    protected override void OnOpen()
    {
        base.OnOpen();
        _rewardIcon.ShowDefinitionPreview(_rewardDefinition);
        _glow.Color = InventoryManager.Instance.GetItemColor(_rewardDefinition);
        _rewardName.Text = _rewardDefinition.DisplayName;
        _goodLuckText.Text = TextUtils.Format(_goodLuckFormat, GameEventManager.Instance.GetDefinition().DisplayName);
        _maxRankText.Text = RankedProfileManager.Instance.PreviousSeasonBestRankName;
    }

    private void OnOk()
    {
        CoroutineRunner.Instance.StartRoutine(_storage.Save(SaveKey, new SaveParameters { IsDialogWasShown = true }));
        Close();
        InspectController.Instance!.Open(_rewardDefinition);
    }
}
