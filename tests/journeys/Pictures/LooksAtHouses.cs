using System.Numerics;
using Kr.Content.Modelling;
using Kr.Content.World;
using Kr.Content.World.Buildings;
using Kr.Engine;

namespace Journeys;

/// <summary>The side walls of houses that stand in rows, as one sees them where a neighbour is missing, for whoever draws them.</summary>
public sealed class LooksAtHouses : ModelJourney
{
    private const int HousesInView = 4;

    /// <summary>Metres from the middle of one house to that of the next, and from the eye to them.</summary>
    private const float Apart = 17, Away = 46;

    public override IEnumerable<string> Cases => ["town", "brick", "city"];

    public override (int Width, int Height) WindowSize => (1920, 620);

    protected override void Play()
    {
        SetTheScene(sun: 40);
        string[] houses = Case switch
        {
            "town" => Stock.TownHouses,
            "brick" => [.. Stock.Terraces.Where(static name => name.StartsWith("Terrace", StringComparison.Ordinal))],
            _ => Stock.Tenements,
        };
        long triangles = 0;
        foreach (var (i, name) in houses.Index())
        {
            Structure look = Stock.Get(name).Look;
            triangles += look.Near.Indices.Length / 3;
            Put(look.Near, new(i * Apart, 0, 0), turn: 0);
            Put(look.Near, new(i * Apart, 0, -2 * Away), turn: 180);
        }
        Console.WriteLine($"{Case}: {triangles} triangles in {houses.Length} houses");
        for (int first = 0; first < houses.Length; first += HousesInView)
        {
            float middle = (first + (HousesInView - 1) / 2f) * Apart;
            Show($"{first} left", new(middle, 4, -Away), new(middle, 6, 0), 25);
            Show($"{first} right", new(middle, 4, -3 * Away), new(middle, 6, -2 * Away), 25);
        }
        ShowFar("far", new(Apart * 1.5f, 4, -Away), new(Apart * 1.5f, 6, 0), 25);
    }

    private static void Put(Mesh house, Vector3 at, float turn) => Place(house).Transform.SetPose(at, Turn.Euler(0, turn, 0));
}
