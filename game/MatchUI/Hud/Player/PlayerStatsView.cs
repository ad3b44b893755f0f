using System.Globalization;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Controls;

/// <summary>Shows the player's health and armour.</summary>
public sealed class PlayerStatsView : HudComponentView
{
    private const float FullArmor = 100;
    private const float NoArmorAlpha = 0.45f;

    [Field]
    private Image _hpFillImg = null!;

    [Field]
    private Image _armorFillImg = null!;

    [Field]
    private Label _hpText = null!;

    [Field]
    private Label _armorText = null!;

    [Field]
    private ArmorImage _armorImage = null!;

    /// <summary>The normal colour of the numbers.</summary>
    [Field]
    private Color _normalColor = Color.White;

    [Field]
    private Color _criticalColor = Color.White;

    /// <summary>The colour of the bar and its icon at low health. Otherwise they keep the colour of the layout.</summary>
    [Field]
    private Color _criticalFillColor = Color.White;

    [Field]
    private Graphic _hpSign = null!;

    /// <summary>Parts that are only visible at low health.</summary>
    [Field]
    private SceneObject[] _criticalParts = [];

    /// <summary>The armour. It is dimmed if the player has none.</summary>
    [Field]
    private CanvasGroup _armorGroup = null!;

    private float _maxHealth = PlayerController.MaxHealth;
    private int _shownHealth;
    private int _shownArmor;
    private bool _shownHelmet;
    private Color _hpFillColor;

    protected override void OnCreated() => _hpFillColor = _hpFillImg.Color;

    public override void SetPlayer(PlayerController? player)
    {
        var isMine = player != null && player.IsMine;
        SceneObject.SetActive(isMine);
        if (isMine)
            return;
        // The red edges of the screen are not part of this object, so they would stay while the player watches others.
        _shownHealth = 0;
        ShowCritical(false);
    }

    public override void UpdateView(PlayerController player)
    {
        if (!player.IsMine)
            return;
        var (health, armor, helmet) = (player.Health, player.Armor, player.Owner!.HasHelmet());
        if (health == _shownHealth && armor == _shownArmor && helmet == _shownHelmet)
            return;
        (_shownHealth, _shownArmor, _shownHelmet) = (health, armor, helmet);
        _hpFillImg.Fill = health / _maxHealth;
        _armorFillImg.Fill = armor / FullArmor;
        _hpText.Text = health.ToString(CultureInfo.InvariantCulture);
        _armorText.Text = armor.ToString(CultureInfo.InvariantCulture);
        _armorGroup.Alpha = armor > 0 ? 1 : NoArmorAlpha;
        _armorImage.UpdateImage(player.Owner!);
        ShowCritical(HpBar.IsCritical(health));
    }

    private void ShowCritical(bool isCritical)
    {
        _hpText.Color = isCritical ? _criticalColor : _normalColor;
        _hpFillImg.Color = _hpSign.Color = isCritical ? _criticalFillColor : _hpFillColor;
        _hpFillImg.Low = null;
        foreach (var part in _criticalParts)
            part.SetActive(isCritical);
    }
}
