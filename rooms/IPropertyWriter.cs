namespace Korvanth.Rooms;

/// <summary>Where players and rooms send what is written into them.</summary>
internal interface IPropertyWriter
{
    PhotonPlayer[] PlayerList { get; }
    void Write(PhotonPlayer player, Hashtable changes);
    void Write(Room room, Hashtable changes);
}
