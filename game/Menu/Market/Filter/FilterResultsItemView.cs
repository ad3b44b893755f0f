/*
 * Shows a filter's title on a button and forwards a click to whatever ClickAction holds at that
 * moment, so an owner can rebind the view without subscribing again.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Market.Filter;

public sealed class FilterResultsItemView : View
{
    [Field]
    private Label _text = null!;

    public Action? ClickAction { get; set; }

    protected override void OnCreated() => this.GetRequireComponent<Button>().Clicked += () => ClickAction?.Invoke();

    public void SetFilter(IItemDefinitionFilter filter) => _text.Text = filter.Title;
}
