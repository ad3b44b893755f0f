/*
 * Keeps the player's choice for random weapons and paints the labels and the picture to match it.
 * Init hides the view, Show brings it back with the choice switched on, and each click on the
 * button flips it through SetEnabled.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Weaponary;

/// <summary>Lets the player get a random weapon in each life, in modes that support it.</summary>
public sealed class RandomWeaponToggle : View
{
    [Field]
    private Label _titleText = null!;

    [Field]
    private Label _enabledText = null!;

    [Field]
    private Image _randomImage = null!;

    [Field]
    private Color _enabledColor = Color.White;

    [Field]
    private Color _disabledColor = Color.White;

    [Field]
    private Button _button = null!;

    public bool IsEnabled { get; private set; }

    protected override void OnCreated() => _button.Clicked += () => SetEnabled(!IsEnabled);

    public void Init()
    {
        Transform.SetLast();
        SceneObject.SetActive(false);
    }

    public override void Show()
    {
        base.Show();
        // An earlier choice does not survive: showing the toggle again switches it on.
        SetEnabled(true);
    }

    public void SetEnabled(bool isEnabled)
    {
        IsEnabled = isEnabled;
        // One colour goes to all three parts, so they cannot show different states.
        _randomImage.Color = _enabledText.Color = _titleText.Color = isEnabled ? _enabledColor : _disabledColor;
        _enabledText.Text = Texts.Get(isEnabled ? "WeaponBuyHud/RandomWeaponEnabled" : "WeaponBuyHud/RandomWeaponDisabled");
    }
}
