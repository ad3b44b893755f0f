namespace Korvanth.Vashmere.Player;

/// <summary>Empty, because other controllers set the animator's parameters.</summary>
public sealed class MecanimInput : NetMessage;
