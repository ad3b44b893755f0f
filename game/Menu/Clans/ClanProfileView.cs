/*
 * Fills the header of a clan page from three separate sources: the clan, its members and its
 * statistics. The setters are independent, so a page can refresh one part without the others.
 * Clicks on the avatar and the name are passed on through two replaceable callbacks, and the page
 * that owns the view decides what they do.
 */
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Clan;

/// <summary>The header of all pages about a clan, with its emblem, name, level, rank and members.</summary>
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

    /// <summary>Its text in the content is the format for <see cref="PlayerTexts.FormatOnlineCount"/>.</summary>
    [Field]
    private Label _inGameText = null!;

    private string? _counterFormat;

    /// <summary>
    /// A single handler that the owner may set or replace at any time, as it is looked up on each
    /// click. With null, a click does nothing.
    /// </summary>
    public Action? AvatarClicked { get; set; }
    public Action? NameClicked { get; set; }

    protected override void OnCreated()
    {
        _avatarButton.Clicked += () => AvatarClicked?.Invoke();
        _nameButton.Clicked += () => NameClicked?.Invoke();
    }

    /// <summary>Shows or hides the edit buttons.</summary>
    public void SetEditable(bool isEditable)
    {
        _avatarButton.SceneObject.SetActive(isEditable);
        _nameButton.SceneObject.SetActive(isEditable);
    }

    public void SetClan(ZenkClan clan)
    {
        _avatarImage.SetAvatar(clan.Avatar);
        (_tagText.Text, _nameText.Text, _descriptionText.Text) = (ClanRoles.FormatTag(clan.Tag), clan.Name, clan.Description);
        // Long descriptions do not fit into the line.
        _descriptionText.GetRequireComponent<Tip>().Text = clan.Description;
    }

    public void SetMembers(ZenkClanMember[] members)
    {
        // The label holds the format just until the first call overwrites it, so it is saved once.
        // Reading it again later would give a finished text without placeholders.
        _counterFormat ??= _inGameText.Text;
        // Converts the members to their friend entries, as the count is formatted from those.
        _inGameText.Text = PlayerTexts.FormatOnlineCount(_counterFormat, Array.ConvertAll(members, member => member.Friend));
    }

    public void SetStats(ZenkClanStats stats)
    {
        _levelView.SetStats(stats);
        _rankText.Text = ClanProfileManager.Instance.GetRankName(ClanStatKeys.GetRankedRank(stats));
        // The win rate comes from won and played matches and gets its percent sign here.
        _wonText.Text = $"{ClanStatKeys.GetWinRate(ClanStatKeys.GetWonMatches(stats), ClanStatKeys.GetPlayedMatches(stats))}%";
    }
}
