namespace Korvanth.Vashmere.Effects;

/// <summary>What explosions have burnt.</summary>
public sealed class GrenadeDecalsDrawer : DecalsDrawer<GrenadeDecalsDrawer>;
