namespace Korvanth.Vashmere.Effects;

/// <summary>Scorch marks of explosions.</summary>
public sealed class GrenadeDecalsDrawer : DecalsDrawer<GrenadeDecalsDrawer>;
