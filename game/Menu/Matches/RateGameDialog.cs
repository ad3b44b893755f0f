using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.RateGame;

namespace Korvanth.Vashmere.Main.Matches;

/// <summary>
/// Asks the player to rate the game and rewards them with coins. A good rating leads to the game's page in the store; after a bad one the
/// dialog asks for the reason.
/// </summary>
public sealed class RateGameDialog : PopupTabController<RateGameDialog>
{
    private const int GoodRating = 4;
    private const float SecondsInStore = 2;

    [Field]
    private Label _coinsText1 = null!;

    [Field]
    private Label _coinsText2 = null!;

    [Field]
    private SceneObject _rateWindow = null!;

    [Field]
    private SceneObject _reviewWindow = null!;

    [Field]
    private SceneObject _rewardWindow = null!;

    [Field]
    private Button _remindLaterButton = null!;

    [Field]
    private Button _dontRemindButton = null!;

    [Field]
    private Button _sendButton = null!;

    [Field]
    private Button _sendReviewButton = null!;

    [Field]
    private TextField _reviewInputField = null!;

    [Field]
    private StarSelect[] _selectStars = [];

    [Field]
    private GamePages _pages = null!;

    private int _rating;
    private string _contextId = "";
    private long _askLaterTimestamp;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        foreach (var star in _selectStars)
        {
            star.Initialize();
            star.Selected = SelectStar;
        }
        _remindLaterButton.Clicked += RemindLater;
        _dontRemindButton.Clicked += DontRemind;
        _sendButton.Clicked += Send;
        _sendReviewButton.Clicked += SendReview;
    }

    /// <param name="askLaterTimestamp">When to ask again if the player chooses "later", in milliseconds since 1970.</param>
    /// <param name="reward">In coins.</param>
    /// <param name="hasAskedLater">True if the player has chosen "later" before. Only then can they choose "never".</param>
    public void Open(string contextId, long askLaterTimestamp, int reward, bool hasAskedLater)
    {
        Open();
        (_contextId, _askLaterTimestamp, _rating) = (contextId, askLaterTimestamp, 0);
        foreach (var star in _selectStars)
            star.SetChosen(false);
        ShowPage(_rateWindow);
        _dontRemindButton.SceneObject.SetActive(hasAskedLater);
        _remindLaterButton.SceneObject.SetActive(true);
        _sendButton.SceneObject.SetActive(false);
        _sendButton.Interactable = _sendReviewButton.Interactable = true;
        _reviewInputField.Text = "";
        _coinsText1.Text = TextUtils.Format(Texts.Get("RateGameDialog/RewardDescription"), $"<color=#BFE6F8>{reward} C</color>");
        _coinsText2.Text = $"{reward} C";
    }

    private void ShowPage(SceneObject page)
    {
        foreach (var one in new[] { _rateWindow, _reviewWindow, _rewardWindow })
            one.SetActive(one == page);
    }

    private void SelectStar(int index)
    {
        _rating = index + 1;
        for (int i = 0; i < _selectStars.Length; i++)
            _selectStars[i].SetChosen(i <= index);
        _dontRemindButton.SceneObject.SetActive(false);
        _remindLaterButton.SceneObject.SetActive(false);
        _sendButton.SceneObject.SetActive(true);
    }

    private async void Send()
    {
        if (_rating < GoodRating)
        {
            ShowPage(_reviewWindow);
            return;
        }
        if (!await Rate(_sendButton, ""))
            return;
        if (_pages.OpenStore())
        {
            _sendButton.Interactable = false;
            // Show the reward only when the player comes back from the store.
            await Task.Delay(TimeSpan.FromSeconds(SecondsInStore), App.Current.Clock);
        }
        if (this.IfAlive() != null)
            ShowPage(_rewardWindow);
    }

    private async void SendReview()
    {
        if (await Rate(_sendReviewButton, _reviewInputField.Text))
            ShowPage(_rewardWindow);
    }

    /// <summary>Sends the rating. Returns false if it did not arrive; the player can then send it again.</summary>
    private async Task<bool> Rate(Button button, string message)
    {
        var service = ZenkRateGameService.Instance!;
        button.Interactable = false;
        await AsyncDialogs.AsyncComplete(service.RateGameAsync(_rating, message, _contextId, null));
        if (this.IfAlive() == null)
            return false;
        button.Interactable = !service.IsRated;
        return service.IsRated;
    }

    private void RemindLater()
    {
        Close();
        _ = AsyncDialogs.AsyncComplete(ZenkRateGameService.Instance!.AskLaterAsync(_askLaterTimestamp, _contextId, null));
    }

    private void DontRemind()
    {
        Close();
        _ = AsyncDialogs.AsyncComplete(ZenkRateGameService.Instance!.DontAskLaterAsync(_contextId, null));
    }
}
