/*
 * Reveals rewards from a queue at a steady pace. AddReward puts them in the queue, and
 * StartShowing runs a single Reveal routine that takes them out while the view is active. Show
 * clears the views of the last time but keeps the queue, so waiting rewards follow at once. Each
 * reward is rendered by a pooled RewardItemView, which shows either an item or coins.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>Shows the players' rewards one after the other. Rewards that arrive while it is hidden are shown later.</summary>
public sealed class RewardView : View
{
    [Field]
    private RewardItemView _itemPrefab = null!;

    /// <summary>The maximum number of rewards that are shown.</summary>
    [Field]
    private int _poolSize = 10;

    /// <summary>The time between two rewards, in seconds.</summary>
    [Field]
    private float _animationInvervalSec = 0.8f;

    /// <summary>Visible if there are no rewards.</summary>
    [Field]
    private SceneObject _empty = null!;

    /// <summary>How long to wait for rewards before that, in seconds.</summary>
    [Field]
    private float _emptyDelay = 2;

    private readonly Queue<(RewardMessage Reward, PhotonPlayer Player)> _queue = [];
    private ViewPool<RewardItemView> _pool = null!;
    private Routine? _reveal;

    protected override void OnCreated() => _pool = new ViewPool<RewardItemView>(_itemPrefab, _poolSize);

    public override void Show()
    {
        // The view must be active before StartShowing, which does nothing otherwise.
        base.Show();
        _pool.HideAll();
        _pool.ResetCounter();
        _empty.SetActive(false);
        StartRoutine(ShowEmpty());
        StartShowing();
    }

    private IEnumerator ShowEmpty()
    {
        yield return new WaitSeconds(_emptyDelay);
        // The counter is still zero only if no reward has taken a view since Show reset it.
        _empty.SetActive(_pool.Counter == 0);
    }

    public void AddReward(RewardMessage rewardMessage, PhotonPlayer photonPlayer)
    {
        ArgumentNullException.ThrowIfNull(rewardMessage);
        ArgumentNullException.ThrowIfNull(photonPlayer);
        _queue.Enqueue((rewardMessage, photonPlayer));
        StartShowing();
    }

    /// <summary>
    /// A second routine would reveal rewards at double pace. One that is running needs no restart,
    /// because it looks at the queue again after each wait.
    /// </summary>
    private void StartShowing()
    {
        if (_reveal is not { IsRunning: true } && SceneObject.Active)
            _reveal = StartRoutine(Reveal());
    }

    private IEnumerator Reveal()
    {
        while (_queue.TryDequeue(out var next))
        {
            // The player's own reward is always shown.
            if (!_pool.HasAvailable && !next.Player.IsLocal)
                continue;
            _empty.SetActive(false);
            var view = _pool.HasAvailable ? _pool.Get() : _pool.Views[^1];
            view.Set(next.Reward, next.Player);
            view.Show();
            // Moves the reward in front of those already shown.
            if (next.Reward.IsShownLocally || next.Player.IsLocal)
                view.Transform.SetFirst();
            if (next.Reward.Reason == ItemGrantReason.LevelUp)
                SoundManager.Instance.PlayLevelUp();
            else
                SoundManager.Instance.PlayRewardItem();
            yield return new WaitSeconds(_animationInvervalSec);
        }
    }
}

/// <summary>Shows a reward, the player who got it and the reason.</summary>
public sealed class RewardItemView : View
{
    [Field]
    private InventoryPreviewImage _inventoryImage = null!;

    [Field]
    private SceneObject _currencyPanel = null!;

    [Field]
    private Label _currencyText = null!;

    [Field]
    private Graphic _colorPanel = null!;

    [Field]
    private Color _coinsColor = Color.White;

    [Field]
    private Image _coinsImage = null!;

    /// <summary>A few coins, some, and many.</summary>
    [Field]
    private Sprite _coinsPack1 = null!;

    [Field]
    private Sprite _coinsPack2 = null!;

    [Field]
    private Sprite _coinsPack3 = null!;

    [Field]
    private Label _nameText = null!;

    [Field]
    private Image _playerAvatarImage = null!;

    [Field]
    private Label _playerNameText = null!;

    [Field]
    private SceneObject _localPlayerIndicator = null!;

    [Field]
    private Label _reasonText = null!;

    /// <summary>
    /// Sets both panels and all shared labels each time, because a pooled view may have shown
    /// another kind of reward before.
    /// </summary>
    public void Set(RewardMessage reward, PhotonPlayer player)
    {
        _playerNameText.Text = player.NickName;
        _playerAvatarImage.Sprite = AvatarManager.GetAvatar(player);
        _localPlayerIndicator.SetActive(player.IsLocal);
        // The name of the reason is part of the text key, such as Reward/LevelUp, so a new reason
        // needs a text of its own.
        _reasonText.Text = reward.Reason == ItemGrantReason.None ? "" : Texts.Get($"Reward/{reward.Reason}");
        // The amount is unsigned, so this means zero coins: such a reward is an item, and ItemId
        // is used only then.
        var isItem = reward.Coins < 1;
        _currencyPanel.SetActive(!isItem);
        _inventoryImage.SceneObject.SetActive(isItem);
        if (isItem)
            ShowItem(reward.ItemId);
        else
            ShowCoins(reward.Coins);
    }

    private void ShowItem(int id)
    {
        _inventoryImage.ShowItemPreview(id);
        _nameText.Text = InventoryManager.Instance.GetDisplayName(id);
        _colorPanel.Color = InventoryManager.Instance.GetItemColor(id);
    }

    private void ShowCoins(uint amount)
    {
        _nameText.Text = TextUtils.Format(Texts.Get("Reward/Coins"), amount);
        _currencyText.Text = $"+{amount}";
        _colorPanel.Color = _coinsColor;
        _coinsImage.Sprite =
            amount > 50 ? _coinsPack3
            : amount > 10 ? _coinsPack2
            : _coinsPack1;
    }
}
