namespace Kr;

// Medals are hidden all over the map.
public partial class KrLocationManager
{
    /// <summary>The places of the medals. Saved games keep their order.</summary>
    public KrCollectible[] collectibles = [];

    private void PrepareCollectibles() { }

    private void UpdateCollectibles() { }

    private void TakeBackCollectibles() { }

    private void ForgetCollectibles() { }
}
