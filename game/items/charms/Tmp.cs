/*
 * Cases and badges differ here only in the folder name that the base class puts into BasePath.
 */
using Korvanth.Vashmere.Weapons;
namespace Korvanth.Vashmere.Items;
public sealed class CaseDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    protected override string Folder => "Cases";
}
public sealed class BadgeDefinition(InventoryId id, string name) : InventoryItemDefinition(id, name)
{
    protected override string Folder => "Badges";
}
