using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Storage;

namespace Korvanth.Vashmere.Main.Season;

/// <summary>
/// Shows the player's reward for the last ranked season. After they have confirmed it, it is not shown again on any device.
/// </summary>
public sealed class SeasonRewardDialog : PopupTabController<SeasonRewardDialog>
{
    private const string KeyPrefix = "season_reward_s";
    private const float Delay = 1;

    private static readonly Log _log = Log.GetLogger(nameof(SeasonRewardDialog));

    /// <summary>Shows the season to which the reward belongs.</summary>
    [Field]
    private Label _seasonText = null!;

    /// <summary>Shows the player's best rank in that season.</summary>
    [Field]
    private Label _maxRankText = null!;

    [Field]
    private InventoryPreviewImage _rewardIcon = null!;

    [Field]
    private CanvasGroup _glow = null!;

    [Field]
    private Label _rewardName = null!;

    /// <summary>Its text in the content is a format: {0} is the name of the new season.</summary>
    [Field]
    private Label _goodLuckText = null!;

    [Field]
    private Button _okButton = null!;

    private readonly CloudKeyValueStorage _storage = new();
    private string _goodLuckFormat = "";
    private ZenkInventoryItemDefinition _rewardDefinition = null!;

    private static int LastSeason => SeasonIds.CurrentSeasonNumber() - 1;
    private static string SaveKey => KeyPrefix + LastSeason;

    /// <summary>The stored state of the dialog. The field name is stored at the backend, so it can't change.</summary>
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

    /// <summary>Shows the dialog if there is a new reward. Call it when the menu starts.</summary>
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

    /// <summary>Returns the reward if it is still marked as new.</summary>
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
            _log.Warning($"The season's reward is shown again: {failure.Message}", this);
            return false;
        }
    }

    protected override void OnOpen()
    {
        base.OnOpen();
        _rewardIcon.ShowDefinitionPreview(_rewardDefinition);
        _glow.Color = InventoryManager.Instance.GetItemColor(_rewardDefinition);
        _rewardName.Text = _rewardDefinition.DisplayName;
        _seasonText.Text = $"{Texts.Get("Common/Season")} {LastSeason}";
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
