/*
 * Holds three controls for the settings: a choice of field of view, a region picker and a sign-out
 * button. The region field opens RegionSelectController, takes the answer in OnRegionPicked and
 * turns its value into label text in ApplyValue. The sign-out button only passes the click on to
 * whoever has set SignOutRequested.
 */
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

public sealed class FieldOfViewTypeField : RadioButtonGroup<FieldOfViewType>
{
    /// <summary>
    /// A new FieldOfViewType needs a case here, or formatting it throws.
    /// </summary>
    protected override void InitFormatter() =>
        SetFormatter(type =>
            type switch
            {
                FieldOfViewType.Standard => Texts.Get("GameSettings/FovStandard"),
                FieldOfViewType.Classic => Texts.Get("GameSettings/FovClassic"),
                _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
            }
        );
}

/// <summary>The region in which the player wants to play; null without a preference. Choosing one here connects to nothing.</summary>
public sealed class RegionSelectField : Field<PhotonServer?>
{
    /// <summary>Its text is a format for the word "region" and the region's name.</summary>
    [Field]
    private Label _label = null!;

    [Field]
    private Button _selectButton = null!;

    private string? _labelFormat;

    protected override void OnCreated() => _selectButton.Clicked += OnSelectClicked;

    protected override void OnEnabled() =>
        // There are none to choose from in a match.
        _selectButton.Interactable = RegionSelectController.Instance != null;

    private void OnSelectClicked() => RegionSelectController.Instance!.Open(OnRegionPicked, saveSelection: false);

    private void OnRegionPicked(PhotonServer? server)
    {
        // A null answer keeps the present region, so picking cannot bring back "no preference".
        if (server != null)
            SetValue(server);
    }

    protected override void ApplyValue(PhotonServer? value)
    {
        base.ApplyValue(value);
        // Taken once, before the label is first overwritten. Read again later, it would be the
        // finished text, without places for the new name.
        _labelFormat ??= _label.Text;
        var name = value == null ? Texts.Get("Common/NotSelected") : Regions.GetDisplayName(value);
        _label.Text = TextUtils.Format(_labelFormat, Texts.Get("SearchGame/Region"), name);
    }
}

public sealed class SignOutButton : View
{
    [Field]
    private Label _label = null!;

    [Field]
    private Button _button = null!;

    /// <summary>
    /// Looked up at each click, so it may be set after OnCreated; while it is null, a click does
    /// nothing.
    /// </summary>
    public Action? SignOutRequested { get; set; }

    protected override void OnCreated() => _button.Clicked += () => SignOutRequested?.Invoke();

    public void SetAccount(string kind) => _label.Text = TextUtils.Format(Texts.Get("GameSettings/SignOutLabel"), kind);
}
