namespace Korvanth.Vashmere.Effects;

/// <summary>Bullet holes and cuts.</summary>
public sealed class BulletHoleDecalsDrawer : DecalsDrawer<BulletHoleDecalsDrawer>;
