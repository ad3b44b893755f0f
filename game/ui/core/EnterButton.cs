namespace Korvanth.Vashmere.UI;

/// <summary>Marks the one filled button of a screen: the Enter key presses it while the keys have chosen nothing else.</summary>
public sealed class EnterButton : Component;
