namespace Korvanth.Vashmere.Items;

/// <summary>Tells how fast something was when it hit another thing.</summary>
public sealed class CollisionSensor : Component
{
    public Action<float>? OnCollision { get; set; }

    protected override void OnContactBegin(Contact contact) => OnCollision?.Invoke(contact.RelativeVelocity.Length());
}
