using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Clan;

/// <summary>The head of every page about a clan: its sign and name, how far it has come, and how many of it are there.</summary>
public sealed class ClanProfileView : View
{
    [Field]
    private AvatarImage _avatarImage = null!;

    [Field]
    private Button _avatarButton = null!;

    [Field]
    private Button _nameButton = null!;

    [Field]
    private Label _tagText = null!;

    [Field]
    private Label _nameText = null!;

    [Field]
    private Label _descriptionText = null!;

    [Field]
    private ClanLevelView _levelView = null!;

    [Field]
    private Label _rankText = null!;

    [Field]
    private Label _wonText = null!;

    /// <summary>Its text in the content is the form: {0} online, {1} all, {2} the word "online".</summary>
    [Field]
    private Label _inGameText = null!;

    private string? _counterFormat;

    public Action? AvatarClicked { get; set; }
    public Action? NameClicked { get; set; }

    protected override void OnCreated()
    {
        _avatarButton.Clicked += () => AvatarClicked?.Invoke();
        _nameButton.Clicked += () => NameClicked?.Invoke();
    }

    /// <summary>The pencils are for those who may change the clan.</summary>
    public void SetEditable(bool isEditable)
    {
        _avatarButton.SceneObject.SetActive(isEditable);
        _nameButton.SceneObject.SetActive(isEditable);
    }

    public void SetClan(ZenkClan clan)
    {
        _avatarImage.SetAvatar(clan.Avatar);
        (_tagText.Text, _nameText.Text, _descriptionText.Text) = (ClanRoles.FormatTag(clan.Tag), clan.Name, clan.Description);
    }

    public void SetMembers(ZenkClanMember[] members)
    {
        _counterFormat ??= _inGameText.Text;
        var online = members.Count(member => member.Friend.OnlineStatus == OnlineStatus.StateOnline);
        _inGameText.Text = TextUtils.Format(_counterFormat, online, members.Length, Texts.Get("PlayerStatus/Online"));
    }

    public void SetStats(ZenkClanStats stats)
    {
        _levelView.SetStats(stats);
        _rankText.Text = ClanProfileManager.Instance.GetRankName(ClanStatKeys.GetRankedRank(stats));
        _wonText.Text = $"{ClanStatKeys.GetWinRate(ClanStatKeys.GetWonMatches(stats), ClanStatKeys.GetPlayedMatches(stats))}%";
    }
}
