/*
 * Sits in namespace Kr, which code in Kr.Events also sees.
 */
namespace Kr;

public sealed class KrCargoStoredArgs(bool stored, string cargoID) : KrEventArgs
{
    [KrEventParameter(0)] public bool stored = stored;
    [KrEventParameter(1)] public string cargoID = cargoID;
}
