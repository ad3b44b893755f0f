namespace Korvanth.Vashmere.Items;

/// <summary>Reports the speed of each collision.</summary>
public sealed class CollisionSensor : Component
{
    public Action<float>? OnCollision { get; set; }

    protected override void OnContactBegin(Contact contact) => OnCollision?.Invoke(contact.RelativeVelocity.Length());
}
