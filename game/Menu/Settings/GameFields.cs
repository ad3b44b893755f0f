using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Settings;

public sealed class FieldOfViewTypeField : RadioButtonGroup<FieldOfViewType>
{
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

/// <summary>A field for the region in which the player wants to play. Null means that none is chosen.</summary>
public sealed class RegionSelectField : Field<PhotonServer?>
{
    /// <summary>Its text in the content is a format: {0} is the word "region", {1} the name of the region.</summary>
    [Field]
    private Label _label = null!;

    [Field]
    private Button _selectButton = null!;

    private string? _labelFormat;

    protected override void OnCreated() => _selectButton.Clicked += OnSelectClicked;

    protected override void OnEnabled() =>
        // The screen for choosing a region does not exist in a match.
        _selectButton.Interactable = RegionSelectController.Instance != null;

    private void OnSelectClicked() => RegionSelectController.Instance!.Open(OnRegionPicked, saveSelection: false);

    private void OnRegionPicked(PhotonServer? server)
    {
        if (server != null)
            SetValue(server);
    }

    protected override void ApplyValue(PhotonServer? value)
    {
        base.ApplyValue(value);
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

    public Action? SignOutRequested { get; set; }

    protected override void OnCreated() => _button.Clicked += () => SignOutRequested?.Invoke();

    public void SetAccount(string kind) => _label.Text = TextUtils.Format(Texts.Get("GameSettings/SignOutLabel"), kind);
}
