using Korvanth.Zenk.Clans.Exceptions;

namespace Korvanth.Zenk.Clans;

/// <summary>The members of a clan. Changes replace the list, so that other code can continue to read the old one.</summary>
public sealed class ZenkClanMembers
{
    private readonly Lock _lock = new();
    private volatile ZenkClanMember[] _members;
    private volatile Dictionary<string, ZenkClanMember> _memberById;

    public ZenkClanMembers(ZenkClanMember[] members)
    {
        ArgumentNullException.ThrowIfNull(members);
        _members = members;
        _memberById = members.ToDictionary(member => member.Id);
    }

    public bool Contains(string id) => _memberById.ContainsKey(id);

    public ZenkClanMember[] AsArray() => _members;

    public ZenkClanMember GetById(string id) =>
        _memberById.TryGetValue(id, out var member) ? member : throw new ZenkClansException($"Member with id {id} not found");

    /// <summary>Replaces a member with the same id.</summary>
    public void Add(ZenkClanMember member) => Change(members => members[member.Id] = member);

    public void Remove(string memberId) => Change(members => members.Remove(memberId));

    private void Change(Action<Dictionary<string, ZenkClanMember>> change)
    {
        lock (_lock)
        {
            var members = new Dictionary<string, ZenkClanMember>(_memberById);
            change(members);
            _memberById = members;
            _members = [.. members.Values];
        }
    }
}
