using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Market.Filter;

/// <summary>Lets the player type a text to filter by name. A new text replaces the last one.</summary>
public sealed class NameFilterView : View
{
    [Field]
    private TextField _text = null!;

    private NameFilter? _nameFilter;

    public Action<NameFilter>? NameFilterAdded { get; set; }
    public Action<NameFilter>? NameFilterRemoved { get; set; }

    public void Initialize() => _text.EditEnded += _ => OnEndEdit();

    private void OnEndEdit()
    {
        if (_text.Text.Length == 0)
            return;
        if (_nameFilter != null)
            NameFilterRemoved?.Invoke(_nameFilter);
        _nameFilter = new NameFilter(_text.Text);
        NameFilterAdded?.Invoke(_nameFilter);
        _text.Text = "";
    }
}
