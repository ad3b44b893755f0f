using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>
/// A line for a kill: killer, assistant, weapon, victim and how it happened. Kills that involve the player are highlighted.
/// </summary>
public sealed class KillFeedItemView : View
{
    private static readonly int _come = Animator.Hash("Come");

    [Field]
    private CanvasGroup _canvasGroup = null!;

    [Field]
    private Color _ctColor;

    [Field]
    private Color _trColor;

    /// <summary>The background colour for kills that involve the player. The next one is for all others.</summary>
    [Field]
    private Color _currentPlayerColor;

    [Field]
    private Color _otherPlayerColor;

    [Field]
    private CanvasGroup _currentPlayerMarker = null!;

    [Field]
    private Label _killNameText = null!;

    [Field]
    private Label _assistNameText = null!;

    [Field]
    private CanvasGroup _assistNameCanvasGroup = null!;

    [Field]
    private LayoutElement _assistNameLayoutElement = null!;

    [Field]
    private CanvasGroup _plusCanvasGroup = null!;

    [Field]
    private LayoutElement _plusLayoutElement = null!;

    [Field]
    private Label _deadNameText = null!;

    [Field]
    private Image _weaponImage = null!;

    [Field]
    private CanvasGroup _headShotCanvasGroup = null!;

    [Field]
    private LayoutElement _headShotLayoutElement = null!;

    [Field]
    private CanvasGroup _penetratedCanvasGroup = null!;

    [Field]
    private LayoutElement _penetratedLayoutElement = null!;

    [Field]
    private int _maxNameSize = 17;

    /// <summary>The greatest width of each name, in canvas units.</summary>
    [Field]
    private float _nameWidth = 170;

    /// <summary>The same for all names together. With it, the line ends beside the scores and the winners.</summary>
    [Field]
    private float _allNamesWidth = 345;

    private Panel _background = null!;
    private Animator? _animator;

    protected override void OnCreated()
    {
        _background = this.GetRequireComponent<Panel>();
        _animator = GetComponent<Animator>();
    }

    public override void Show()
    {
        _canvasGroup.Alpha = 1;
        if (_animator != null)
            _animator.SetTrigger(_come);
    }

    public override void Hide() => _canvasGroup.Alpha = 0;

    public void Set(
        PhotonPlayer killer,
        PhotonPlayer? assister,
        PhotonPlayer victim,
        WeaponParameters weapon,
        bool headshot,
        bool penetrated
    )
    {
        Write(_killNameText, killer);
        SetShown(_assistNameCanvasGroup, _assistNameLayoutElement, assister != null);
        SetShown(_plusCanvasGroup, _plusLayoutElement, assister != null);
        if (assister != null)
            Write(_assistNameText, assister);
        Write(_deadNameText, victim);
        ShareRoom(assister != null ? [_killNameText, _assistNameText, _deadNameText] : [_killNameText, _deadNameText]);
        _weaponImage.Sprite = weapon.Sprites.Icon;
        SetShown(_headShotCanvasGroup, _headShotLayoutElement, headshot);
        SetShown(_penetratedCanvasGroup, _penetratedLayoutElement, penetrated);
        var isMine = killer.IsLocal || victim.IsLocal || assister is { IsLocal: true };
        _background.Color = isMine ? _currentPlayerColor : _otherPlayerColor;
        _currentPlayerMarker.Alpha = isMine ? 1 : 0;
    }

    /// <summary>Short names leave room to the longer ones.</summary>
    private void ShareRoom(Label[] names)
    {
        var (room, left) = (_allNamesWidth, names.Length);
        foreach (var name in names.OrderBy(name => name.PreferredSize.X))
        {
            var width = MathF.Min(_nameWidth, room / left--);
            name.GetRequireComponent<FitContent>().Most.X = width;
            room -= MathF.Min(width, name.PreferredSize.X);
        }
    }

    private void Write(Label label, PhotonPlayer player)
    {
        var name = player.NickName;
        label.Text = name.Length > _maxNameSize ? name[.._maxNameSize] : name;
        label.Color = player.GetTeam() == Team.Ct ? _ctColor : _trColor;
    }

    /// <summary>Shows or hides an icon and its space.</summary>
    private static void SetShown(CanvasGroup group, LayoutElement place, bool isShown)
    {
        group.Alpha = isShown ? 1 : 0;
        place.Ignore = !isShown;
    }
}
