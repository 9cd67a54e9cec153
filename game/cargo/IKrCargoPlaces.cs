namespace Kr;

/// <summary>A step of a mission that has brought cargo and knows where each piece belongs.</summary>
public interface IKrCargoPlaces
{
    /// <summary>The place of one piece in the world. False when the step has not brought it.</summary>
    bool TryGetCargoPlace(string cargoUID, out KrPoint place);
}
