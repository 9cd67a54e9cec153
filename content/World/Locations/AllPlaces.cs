/*
 * Creates one place for each assembly attribute that declares one, and keeps them sorted for
 * lookup by id, which throws if the id is unknown.
 */
namespace Kr.Content.World;

/// <summary>Every location of the world.</summary>
public static class AllPlaces
{
    /// <summary>From the first stage to the last.</summary>
    public static readonly Place[] Definitions = Find();

    public static Place Get(string id) =>
        Array.Find(Definitions, place => place.Id == id) ?? throw new ArgumentException($"There is no location {id}.");

    private static Place[] Find()
    {
        object[] known = typeof(Place).Assembly.GetCustomAttributes(typeof(PlaceAttribute), inherit: false);
        Place[] places = Array.ConvertAll(known, static place => ((PlaceAttribute)place).Create());
        Array.Sort(places, static (a, b) => OrderOf(a).CompareTo(OrderOf(b)));
        return places;
    }

    /// <summary>
    /// Compares the stage first, then the type; a place whose middle lies in no stage counts as
    /// stage 0. Places alike in both have no fixed order.
    /// </summary>
    private static (int, int) OrderOf(Place place)
    {
        Stage? stage = Array.Find(Plan.Stages, stage => stage.Contains(place.Area.Middle));
        return ((int?)stage?.Id ?? 0, (int)place.Type);
    }
}
