namespace Kr;

/// <summary>Collects how the game is played. This version has none, so nothing leaves the player's computer.</summary>
public interface IKrAnalyticsService
{
    void Start() { }

    /// <param name="id">Up to five parts with colons between them.</param>
    void AddDesignEvent(string id, float? value) { }

    /// <param name="isGain">False when the player has spent the currency.</param>
    void AddResourceEvent(bool isGain, string currency, float amount, string itemType, string itemId) { }
}
