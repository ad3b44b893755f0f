namespace Korvanth.Rooms;

/// <summary>Sends changed properties of players and rooms.</summary>
internal interface IPropertyWriter
{
    PhotonPlayer[] PlayerList { get; }
    void Write(PhotonPlayer player, Hashtable changes);
    void Write(Room room, Hashtable changes);
}
