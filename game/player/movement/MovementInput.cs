namespace Korvanth.Vashmere.Player;

/// <summary>Where the player wants to go in one step.</summary>
public sealed class MovementInput : NetMessage
{
    /// <summary>To the right, -1 to 1.</summary>
    public float horizontal;

    /// <summary>Forwards, -1 to 1.</summary>
    public float vertical;

    /// <summary>Held.</summary>
    public bool crouch;

    /// <summary>Pressed in this step.</summary>
    public bool jump;

    public override void Deserialize(NetReader reader)
    {
        horizontal = reader.ReadFloat();
        vertical = reader.ReadFloat();
        crouch = reader.ReadBool();
        jump = reader.ReadBool();
    }

    public override void Serialize(NetWriter writer)
    {
        writer.Write(horizontal);
        writer.Write(vertical);
        writer.Write(crouch);
        writer.Write(jump);
    }
}
