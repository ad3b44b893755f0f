namespace Korvanth.Vashmere.Player;

/// <summary>The animator is led by the other sides of the player; a step tells it nothing but the time.</summary>
public sealed class MecanimInput : NetMessage;
