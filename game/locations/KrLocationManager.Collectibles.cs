namespace Kr;

// What content sets and others ask of the medals.
public partial class KrLocationManager
{
    /// <summary>The places of the medals. Saved games keep their order.</summary>
    public KrCollectible[] collectibles = [];

    /// <summary>What a medal looks like, by season.</summary>
    public Template? collectibleNormal, collectibleEaster, collectibleHalloween, collectibleChristmas;

    /// <summary>Medals turn their front to the player.</summary>
    public static bool flipCollectible = true;

    private readonly Medals medals;

    public KrLocationManager() => medals = new(this);

    /// <summary>The look of the day; both ends of a season count.</summary>
    internal Template? GetSeasonalTemplate(DateTime day) => medals.LookOf(day);

    /// <summary>Puts a medal from the pool, or a new one, in its place.</summary>
    [Unused] public KrCollectibleItem GetCollectibleItem(KrCollectible collectible, int index) => medals.Place(collectible, index);

    [Unused] public void ReturnCollectibleItem(KrCollectibleItem item) => medals.Return(item);

    public void CleanUpCollectible(KrCollectibleItem? item) => medals.CleanUp(item);

    /// <summary>Pays for a medal that has not been found yet. It bursts in any case.</summary>
    public void CollectibleItemFound(KrCollectibleItem? item) => medals.OnFound(item);

    public void PostRenderHighlightCollectibles() => medals.DrawHighlights();
}
