namespace Korvanth.Vashmere.Player;

/// <summary>Empty, because other components control the animator. An input step only tells it the time.</summary>
public sealed class MecanimInput : NetMessage;
