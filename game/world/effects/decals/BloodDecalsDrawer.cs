namespace Korvanth.Vashmere.Effects;

/// <summary>Marks on the ground in a seasonal mode.</summary>
public sealed class BloodDecalsDrawer : DecalsDrawer<BloodDecalsDrawer>;
