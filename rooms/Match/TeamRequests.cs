/*
 * Decides whether a member may join the wanted team, stores the team in the member's properties
 * and sends the answer. Bots are directed to the smaller side, and they give way when a player
 * wants a place in a full team. After a player has joined, one bot may change sides to even out
 * the numbers. Wherever a team changes here, the property is set before the answer is sent.
 */
using Korvanth.Rooms.Server;

namespace Korvanth.Rooms.Match;

/// <summary>Answers requests to join a team.</summary>
internal sealed class TeamRequests(MatchRules match)
{
    /// <summary>
    /// Members who have asked at least once, even if they were refused.
    /// </summary>
    private readonly HashSet<Member> _haveChosen = [];

    public void Answer(Member from, Side wanted)
    {
        var present = MatchRules.SideOf(from);
        if (from.IsPractice && wanted is Side.Tr or Side.Ct)
            wanted = SmallerSide(from);

        // A first request for the team that the member already has is allowed while they have no
        // object in the room. Later such requests are refused.
        var isFirst = _haveChosen.Add(from);
        var hasItAlready = wanted == present && !(isFirst && !match.Room.HasObject(from));
        // After the end, nobody joins the winners.
        var isOver = match.State >= MatchStates.Winners;
        // The range check also stops numbers beyond the enum, which a cast from a byte can
        // produce.
        if (
            isOver
            || match.IsRanked
            || wanted is Side.None or > Side.Spectator
            || wanted == Side.Spectator && match.IsPublic
            || hasItAlready
        )
        {
            Reply(from, false, false, wanted, MatchCodes.TeamIsNotPossible);
            return;
        }
        // MakeRoom must stay last, because it moves a bot or sends it away. It may run only if the
        // team is really full.
        if (wanted != Side.Spectator && IsFull(wanted, from) && !MakeRoom(wanted, from))
        {
            Reply(from, false, false, wanted, MatchCodes.TeamIsFull);
            return;
        }
        // The client spawns after the answer, so everybody must know its team by then.
        match.Room.SetProperties(from, new() { [MatchKeys.Team] = (byte)wanted });
        // A change of side is reported only between the two playing teams, not for somebody who
        // had no team or was a spectator.
        Reply(from, true, present is Side.Tr or Side.Ct && present != wanted, wanted, 0);
        if (!from.IsPractice)
            Balance(larger: wanted);
    }

    /// <summary>Players choose their team freely. Bots change theirs to balance the numbers.</summary>
    private void Balance(Side larger)
    {
        if (larger is not (Side.Tr or Side.Ct))
            return;
        var smaller = larger == Side.Tr ? Side.Ct : Side.Tr;
        // Moving one bot narrows the gap by two, so 5 against 3 becomes 4 against 4. With a gap of
        // one, it would only swap the larger side.
        if (
            match.Of(larger).Count() - match.Of(smaller).Count() >= 2
            && match.Of(larger).FirstOrDefault(member => member.IsPractice) is { } practice
        )
            Move(practice, smaller);
    }

    /// <summary>The bot hears of it like a player who has asked: it dies and returns in the clothes of its new team.</summary>
    private void Move(Member practice, Side side)
    {
        match.Room.SetProperties(practice, new() { [MatchKeys.Team] = (byte)side });
        Reply(practice, true, true, side, 0);
    }

    /// <summary>
    /// Ct if both are equal. The given member is not counted, so their present team does not affect
    /// the choice.
    /// </summary>
    public Side SmallerSide(Member? without) =>
        match.Of(Side.Tr).Count(member => member != without) < match.Of(Side.Ct).Count(member => member != without) ? Side.Tr : Side.Ct;

    /// <summary>
    /// A limit of zero or less means no limit. The newcomer does not take up a place of their own.
    /// </summary>
    private bool IsFull(Side side, Member newcomer)
    {
        var places = match.Int(side == Side.Tr ? MatchKeys.TrTeamCount : MatchKeys.CtTeamCount);
        return places > 0 && match.Of(side).Count(member => member != newcomer) >= places;
    }

    private bool MakeRoom(Side side, Member newcomer)
    {
        if (newcomer.IsPractice || match.Of(side).FirstOrDefault(member => member.IsPractice) is not { } practice)
            return false;
        var other = side == Side.Tr ? Side.Ct : Side.Tr;
        // The newcomer is not counted here either. If they come from the other team, the bot can
        // take the place they leave, even at 5 against 5.
        if (IsFull(other, newcomer))
            match.Room.SendAway(practice);
        else
            Move(practice, other);
        return true;
    }

    private void Reply(Member to, bool isAccepted, bool changesSide, Side side, int reason) =>
        match.Room.SendEvent(to, MatchEvents.TeamAnswer, new object[] { isAccepted, (byte)(changesSide ? 1 : 0), (byte)side, reason });
}
