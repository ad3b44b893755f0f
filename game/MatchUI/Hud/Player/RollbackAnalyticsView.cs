/*
 * Watches LastRollback.Current each frame and writes its reason and value to a label, which is
 * empty while there is no record. GetReasonName turns the numeric code into text.
 */
using System.Globalization;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Controls;

/// <summary>Shows why the server last reset the player's position.</summary>
public sealed class RollbackAnalyticsView : Component
{
    public const byte PacketLoss = 1;
    public const byte OldPacketSerial = 2;
    public const byte ClientTime = 3;
    public const byte ServerDeltaTime = 4;
    public const byte InvalidPosition = 5;
    public const byte InstanceNotFound = 6;

    [Field]
    private Label _text = null!;

    private object? _shownRecord;

    protected override void OnFrame()
    {
        var record = LastRollback.Current;
        // Records are compared by identity, so a new one with the same reason and value still
        // counts as a change, while an unchanged one costs no text.
        if (ReferenceEquals(record, _shownRecord))
            return;
        _shownRecord = record;
        _text.Text = record == null ? "" : $"[{GetReasonName(record.Reason)}]={record.Value};\n";
    }

    /// <summary>
    /// Gives the constant's own name, so renaming one changes the text: 3 gives "ClientTime". An
    /// unknown code such as 9 gives "9".
    /// </summary>
    public static string GetReasonName(int code) =>
        code switch
        {
            PacketLoss => nameof(PacketLoss),
            OldPacketSerial => nameof(OldPacketSerial),
            ClientTime => nameof(ClientTime),
            ServerDeltaTime => nameof(ServerDeltaTime),
            InvalidPosition => nameof(InvalidPosition),
            InstanceNotFound => nameof(InstanceNotFound),
            _ => code.ToString(CultureInfo.InvariantCulture),
        };
}
