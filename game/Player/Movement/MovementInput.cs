namespace Korvanth.Vashmere.Player;

/// <summary>The player's movement input for one step.</summary>
public sealed class MovementInput : NetMessage
{
    /// <summary>From -1 (left) to 1 (right).</summary>
    public float horizontal;

    /// <summary>From -1 (backwards) to 1 (forwards).</summary>
    public float vertical;

    /// <summary>Whether the crouch key is held.</summary>
    public bool crouch;

    /// <summary>Whether the jump key was pressed in this step.</summary>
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
