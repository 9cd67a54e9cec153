namespace Kr;

/// <summary>Something that the player has paid for.</summary>
/// <param name="Number">No other purchase has it.</param>
/// <param name="Receiver">The slot of the company that it is for.</param>
public sealed record StorePurchase(string Number, string Product, string Receiver);
