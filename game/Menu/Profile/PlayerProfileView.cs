/*
 * Draws a player's identity, badge, medals, level and rank, and passes clicks on as callbacks.
 * SetPlayer redraws all of it from its arguments, and the view keeps no player of its own.
 * PlayerProfileController assigns the callbacks for the local player; FriendProfileController
 * leaves them unset, so clicks have no effect there.
 */
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>Shows a player's avatar, name, id, medals, level and rank.</summary>
public sealed class PlayerProfileView : View
{
    [Field]
    private AvatarImage _avatarImage = null!;

    [Field]
    private MaskedAvatarImage? _maskedAvatarImage;

    [Field]
    private Button? _avatarButton;

    [Field]
    private Label _idText = null!;

    [Field]
    private Label _nameText = null!;

    [Field]
    private Button? _nameButton;

    [Field]
    private Image _badgeImage = null!;

    /// <summary>Shows the player's medals, latest first.</summary>
    [Field]
    private Image[] _medals = [];

    [Field]
    private LevelView _levelView = null!;

    [Field]
    private RankView? _rankView;

    public Action? NameClicked { get; set; }
    public Action? AvatarClicked { get; set; }
    public Action? UpMedalClicked { get; set; }

    protected override void OnCreated()
    {
        // The lambdas read the callbacks at the click, so an owner can assign them before or after
        // this method runs.
        if (_avatarButton != null)
            _avatarButton.Clicked += () => AvatarClicked?.Invoke();
        if (_nameButton != null)
            _nameButton.Clicked += () => NameClicked?.Invoke();
        _levelView.GetVeteranMedalClicked = () => UpMedalClicked?.Invoke();
    }

    /// <summary>
    /// The badges must not be null, but may be empty, which hides all medal slots.
    /// </summary>
    public void SetPlayer(ZenkPlayer player, ZenkPlayerStats stats, ZenkInventoryItem[] badges)
    {
        _idText.Text = "ID " + player.Uid;
        _nameText.Text = TextUtils.CleanText(player.Name);
        _avatarImage.SetAvatar(player.Avatar);
        _maskedAvatarImage.IfAlive()?.SetAvatar(player.Avatar);
        _levelView.SetPlayer(player, stats);
        _rankView.IfAlive()?.SetPlayer(player, stats);
        // Null if no badge is worn; the image is then hidden instead of keeping the badge of the
        // previous player.
        var badge = Badges.FindWorn(badges) is { } worn ? Badges.GetSprite(worn.DefinitionId) : null;
        _badgeImage.SceneObject.SetActive(badge != null);
        _badgeImage.Sprite = badge;
        var owned = badges.OrderByDescending(medal => medal.Date).Select(medal => Badges.GetSprite(medal.DefinitionId)).ToArray();
        // The number of slots is fixed by the layout. With 5 slots and 3 medals, the last 2 slots
        // are hidden and get a null sprite; with 7 medals, the 2 oldest are not shown.
        for (var i = 0; i < _medals.Length; i++)
        {
            _medals[i].SceneObject.SetActive(i < owned.Length);
            _medals[i].Sprite = owned.ElementAtOrDefault(i);
        }
    }
}
