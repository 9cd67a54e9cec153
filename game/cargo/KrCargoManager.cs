using System.Collections;

namespace Kr;

/// <summary>Knows all cargo, in the world and in the warehouse.</summary>
public partial class KrCargoManager : KrManager<KrCargoManager>
{
    public override IEnumerator Init()
    {
        yield return null;
    }

    /// <summary>Puts a piece from the world into the warehouse. False when there is no such piece.</summary>
    public bool StoreCargo(string cargoUid) => false;
}
