/*
 * Picks one entry at random from a fixed list of text keys when the component is created, and puts
 * its text on the label once.
 */
namespace Korvanth.Vashmere.Match;

/// <summary>Shows a hint while a match is loading.</summary>
public sealed class HintController : Component
{
    private static readonly string[] _terms =
    [
        "Hints/HintCasesDropQuality",
        "Hints/HintCasesRareSkins",
        "Hints/HintControlsCustomization",
        "Hints/HintStatisticsCollect",
        "Hints/HintCraftSkins",
    ];

    [Field]
    private Label _message = null!;

    protected override void OnCreated() => _message.Text = Texts.Get(_terms.RandomElement()!);
}
