/*
 * Shows rows of animals for judging their models by eye. For each row Play merges the animals into
 * one Structure, prints its triangle count, places its near mesh and takes a picture from either
 * side. Spacing, model sizes and camera distance go together through the row's `Apart` value.
 */
using System.Numerics;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Content.World;
using Kr.Content.World.Buildings;
using Kr.Engine;

namespace Journeys;

/// <summary>The animals of farms, ponds and yards in a row, close up and from afar, for whoever draws them.</summary>
public sealed class LooksAtAnimals : ModelJourney
{
    public override (int Width, int Height) WindowSize => (1600, 800);

    protected override void Play()
    {
        SetTheScene();
        (string Name, double Apart, Action<Form>[] Animals)[] rows =
        [
            ("cattle", 2.6, [static f => Cattle.Cow(f, 3), static f => Cattle.Cow(f, 4), static f => Cattle.Cow(f, 8),
                static f => Cattle.Calf(f, 6)]),
            ("dogs and fowl", 0.75, [static f => Dogs.Sit(f, Paints.WoodPale), static f => Fowl.Hen(f, Paints.Linen, pecks: false),
                static f => Fowl.Hen(f, Paints.ShopBrown, pecks: true), static f => Fowl.Duck(f, isDrake: true, stands: true),
                static f => Fowl.Duck(f, isDrake: false), Fowl.Duckling, Fowl.Stork]),
        ];
        foreach (var (name, apart, animals) in rows)
        {
            var shape = new Structure(name, f =>
            {
                // Centres the row on the origin: four cattle 2.6 apart stand at -3.9, -1.3, 1.3
                // and 3.9. Dividing by 2.0 keeps the half that an even count needs. Cattle share
                // one turn, while the first of the other row, the dog, has its own.
                foreach (var (i, animal) in animals.Index())
                    f.At((0, 0, (i - (animals.Length - 1) / 2.0) * apart), () => animal(f), yaw: name == "cattle" ? 60 : i == 0 ? 130 : 40);
            });
            Console.WriteLine($"{name}: {shape.Near.Indices.Length / 3} triangles");
            SceneObject row = Place(shape.Near);
            // The camera backs off in proportion to the spacing: 6.76 m for the cattle, 1.95 m for
            // the dog and fowl.
            float far = (float)apart * 2.6f;
            Show(name, new(0, far * 0.45f, -far), new(0, (float)apart * 0.3f, 0), 45);
            Show(name + " other side", new(0, far * 0.45f, far), new(0, (float)apart * 0.3f, 0), 45);
            // The next row is placed at the same spot, so this one has to go first.
            row.Destroy();
        }
    }
}
