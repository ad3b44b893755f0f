/*
 * Lists the app stores with explicit numbers, so reordering the names does not change their
 * values.
 */
namespace Korvanth.Zenk;

public enum Store
{
    GooglePlay = 0,
    AppStore = 1,
    AppGallery = 2,
    Amazon = 3,
    Dev = 4,
}
