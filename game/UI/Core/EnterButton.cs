namespace Korvanth.Vashmere.UI;

/// <summary>Marks the main button of a screen. The Enter key clicks it if nothing else is selected with the keyboard.</summary>
public sealed class EnterButton : Component;
