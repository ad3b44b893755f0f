namespace Korvanth.Vashmere.Effects;

/// <summary>Holes and cuts of bullets.</summary>
public sealed class BulletHoleDecalsDrawer : DecalsDrawer<BulletHoleDecalsDrawer>;
