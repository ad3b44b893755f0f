namespace Korvanth.Vashmere.Effects;

/// <summary>Draws the burn marks of explosions.</summary>
public sealed class GrenadeDecalsDrawer : DecalsDrawer<GrenadeDecalsDrawer>;
