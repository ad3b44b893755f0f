using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>The players of a party, its owner first, then those who are invited, then free places.</summary>
public sealed class LobbyMembersView : View
{
    private const int MostMembers = 10;
    private const int SmallParty = 5;

    /// <summary>Which place of the view stands where in a line: the owner in the middle, the others join beside them.</summary>
    private static readonly int[] _order = [3, 1, 0, 2, 4];

    [Field]
    private LobbyMemberView _lobbyMemberTemplate = null!;

    private ViewPool<LobbyMemberView> _slots = null!;
    private IComparer<ZenkFriend>? _comparer;

    /// <param name="comparer">None: members stand in the order in which they came.</param>
    public void Initialize(IComparer<ZenkFriend>? comparer)
    {
        _comparer = comparer;
        _slots = new ViewPool<LobbyMemberView>(_lobbyMemberTemplate, MostMembers);
        for (int line = 0; line < MostMembers; line += SmallParty)
            foreach (int place in _order)
                _slots.Views[line + place].Transform.SetLast();
    }

    public void SetLobby(ZenkLobby lobby)
    {
        var slots = _slots.GetMany(lobby.MaxMembers <= SmallParty ? SmallParty : MostMembers);
        IEnumerable<ZenkFriend> members = _comparer == null ? lobby.LobbyMembers : lobby.LobbyMembers.Order(_comparer);
        int next = 0;
        Add(lobby.LobbyOwner, isJoined: true);
        foreach (var member in members)
            if (member.Id != lobby.LobbyOwner.Id)
                Add(member, isJoined: true);
        foreach (var invited in lobby.LobbyMemberInvites)
            Add(invited, isJoined: false);
        while (next < slots.Length)
            slots[next++].Clear();

        void Add(ZenkFriend player, bool isJoined)
        {
            if (next < slots.Length)
                slots[next++].Bind(player, lobby.GetMemberBadgeId(player.Id), player == lobby.LobbyOwner, isJoined);
        }
    }

    public override void Hide()
    {
        base.Hide();
        foreach (var slot in _slots.ShownViews)
            slot.Clear();
        _slots.HideAll();
    }
}
