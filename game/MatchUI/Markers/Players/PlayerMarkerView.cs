/*
 * Draws a name plate by writing team colour, name and health straight into its UI elements.
 * SetTeam has to run before SetKind, which reads the team colour that SetTeam stores. SetActive
 * returns the plate to a hidden state without a player, so the label and the info panel must be
 * made visible again afterwards. The setters for health and the info panel remember the last value
 * and do nothing if it is unchanged.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Markers;

/// <summary>A player's name plate, in the colour of their team, with their health.</summary>
public sealed class PlayerMarkerView : MarkerView
{
    private const int CriticalHealth = 25;
    /// <summary>
    /// Differs from a health of 0, so that 0 is still written after ClearHealth.
    /// </summary>
    private const int NotShown = -1;

    /// <summary>In canvas units.</summary>
    private static readonly Vector3 _positionOffset = new(0, 23, 0);

    [Field]
    private Graphic _label = null!;

    [Field]
    private CanvasGroup _labelCanvasGroup = null!;

    [Field]
    private Label _name = null!;

    [Field]
    private Label _hp = null!;

    /// <summary>Its length shows the player's health.</summary>
    [Field]
    private Image _hpFill = null!;

    [Field]
    private Color _ctColor = Color.White;

    [Field]
    private Color _trColor = Color.White;

    /// <summary>Null for the colour of the player's own team.</summary>
    [Field]
    private Color? _enemyColor;

    [Field]
    private Color _lowHpColor = Color.White;

    [Field]
    private Color _hpColor = Color.White;

    [Field]
    private int _maxNameLength = 15;

    [Field]
    private CanvasGroup _infoPanelCanvas = null!;

    private int _shownHealth = NotShown;
    private Color _teamColor;

    public enum Relation
    {
        Teammate,
        Enemy,
        Neutral,
    }

    /// <summary>Null while the view is not in use.</summary>
    public PlayerController? Player { get; set; }
    public Team Team { get; private set; }

    /// <summary>Whether the player's health is shown.</summary>
    public bool IsInfoVisible { get; private set; } = true;

    public override int GetPoolSize() => 10;

    /// <summary>Hides the name plate at first.</summary>
    public override void SetActive(bool active)
    {
        // The reset is the same for true and false, so a reused plate does not show the state of
        // its previous player.
        SetInfoVisible(false);
        _labelCanvasGroup.Alpha = 0;
        Player = null;
    }

    public override void SetScreenPosition(Vector3 position)
    {
        base.SetScreenPosition(position + _positionOffset);
        // X stands for the whole scale, since X and Y are only set together here. The scale is
        // left alone while the factor is unchanged.
        if (Transform.LocalScale.X != SizeFactor)
            Transform.LocalScale = new(SizeFactor, SizeFactor, 1);
    }

    public void SetTeam(Team team)
    {
        Team = team;
        // Every team other than Ct gets the second colour.
        _teamColor = team == Team.Ct ? _ctColor : _trColor;
    }

    /// <summary>
    /// Longer names are cut without an ellipsis: with a limit of 15, a name of 20 characters keeps
    /// its first 15.
    /// </summary>
    public void SetName(string name) => _name.Text = name.Length > _maxNameLength ? name[.._maxNameLength] : name;

    public void SetKind(Relation relation)
    {
        AlphaFactor = -1;
        // Only an enemy can get the special colour, and only if one is set. Teammates and neutral
        // players keep the colour of their team.
        _label.Color = _name.Color = relation == Relation.Enemy ? _enemyColor ?? _teamColor : _teamColor;
    }

    public void SetLabelVisible(bool isVisible) => _labelCanvasGroup.Alpha = isVisible ? 1 : 0;

    public void SetLabelAlpha(float alpha) => _labelCanvasGroup.Alpha = alpha;

    public void SetInfoVisible(bool isVisible)
    {
        // Works because the flag starts as true: the first SetActive then passes this check and
        // really hides the panel.
        if (isVisible == IsInfoVisible)
            return;
        IsInfoVisible = isVisible;
        _infoPanelCanvas.Alpha = isVisible ? 1 : 0;
    }

    public void SetHealth(int health)
    {
        if (health == _shownHealth)
            return;
        _shownHealth = health;
        _hp.Text = $"{health}%";
        // The cast prevents an integer division, which would give 0 for any health below the
        // maximum.
        _hpFill.Fill = (float)health / PlayerController.MaxHealth;
        // The limit itself still counts as healthy: 25 gets the normal colour, 24 the low one.
        _hp.Color = _hpFill.Color = health >= CriticalHealth ? _hpColor : _lowHpColor;
    }

    public void ClearHealth()
    {
        if (_shownHealth == NotShown)
            return;
        _shownHealth = NotShown;
        _hp.Text = "";
        _hpFill.Fill = 0;
    }
}
