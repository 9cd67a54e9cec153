using System.Numerics;
using Kr.Content.Modelling;
using Kr.Content.World.Buildings;
using Kr.Content.World.Traffic;
using Kr.Engine;
using Kr.Pooling;

namespace Journeys;

/// <summary>Everyday cars in a row, in the sun and in the shade of a wall, from all sides and from afar, for whoever draws them.</summary>
public sealed class LooksAtCars : ModelJourney
{
    private const float Apart = 3.4f, ShadeAt = -40;

    /// <summary>The game lays its colours on a white that is as bright as this.</summary>
    private const float Base = 0.85f;

    /// <summary>Of the colours that the game gives to cars: silver, dark blue, green, red, white.</summary>
    private static readonly int[] colours = [1, 6, 12, 14, 21];

    public override (int Width, int Height) WindowSize => (1600, 800);

    protected override void Play()
    {
        SetTheScene();
        Car[] cars = [Car.Hatchback, Car.Saloon, Car.Estate, Car.Offroader, Car.Van];
        foreach (var (i, car) in cars.Index())
        {
            Color colour = KrStaticCarPool.CarColors[colours[i]];
            Color32 c = new Color(colour.R * Base, colour.G * Base, colour.B * Base);
            var paint = new Finish((uint)(c.R << 16 | c.G << 8 | c.B), SurfaceKind.Lacquer);
            var look = new Structure($"car {i}", form => car.Parked(form, paint));
            Console.WriteLine($"car {i}: {look.Near.Indices.Length / 3} triangles, {look.Far.Indices.Length / 3} from afar");
            look.Put(new SceneObject("Sunny"), new((i - 2) * Apart, 0, 0), 0);
            look.Put(new SceneObject("Shady"), new((i - 2) * Apart, 0, ShadeAt), 0);
        }
        new Structure("wall", static form => form.Use(Paints.PlasterOchre).Block((-1, 0, -14), (0, 9, 14)))
            .Put(new SceneObject("Wall"), new(0, 0, ShadeAt + 8));
        Show("front", new(-4, 2.2f, 11), new(0, 0.6f, 0), 38);
        Show("back", new(5, 2.2f, -11), new(0, 0.6f, 0), 38);
        Show("near", new(-6.5f, 1.9f, 6), new(-4.6f, 0.7f, 0), 48);
        Show("side", new(-16, 1.8f, 2), new(-6.8f, 0.7f, 0), 30);
        Show("shade", new(-4, 2.2f, ShadeAt - 11), new(0, 0.6f, ShadeAt), 38);
        ShowFar("far", new(-4, 2.2f, 11), new(0, 0.6f, 0), 38);
        ShowFar("far back", new(5, 2.2f, -11), new(0, 0.6f, 0), 38);
    }
}
