namespace Korvanth.Vashmere.Match.Escalation;

/// <summary>Marks the unseen walls that keep the teams apart while the one digs in.</summary>
public sealed class EscalationColliders : Component;
