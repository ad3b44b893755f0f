/*
 * Answers for each member whether an item goes to them: a target list decides alone when present,
 * and only without one does the group count.
 */
namespace Korvanth.Rooms.Server;

/// <summary>The receivers of an item: certain players or a group.</summary>
internal readonly record struct Audience(ReceiverGroup Group, int[]? Targets)
{
    public static readonly Audience Others = new(ReceiverGroup.Others, null);
    public static readonly Audience Everybody = new(ReceiverGroup.All, null);

    public static Audience Only(Member member) => new(ReceiverGroup.All, [member.Number]);

    public bool IsEverybody => Targets == null && Group == ReceiverGroup.All;

    /// <summary>
    /// An empty target list includes nobody.
    /// </summary>
    public bool Includes(Member member, int sender) =>
        Targets != null ? Targets.Contains(member.Number) : Group == ReceiverGroup.All || member.Number != sender;
}
