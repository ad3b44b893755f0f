/*
 * Rebuilds the label's text in every frame, with one line of key and value for each entry.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Common;

/// <summary>Shows the values of <see cref="ValueDebugger"/>.</summary>
public sealed class ValueDebuggerView : View
{
    [Field]
    private Label _text = null!;

    protected override void OnFrame() =>
        _text.Text = string.Concat(ValueDebugger.Values.Select(value => $"[{value.Key}]={value.Value};\n"));
}
