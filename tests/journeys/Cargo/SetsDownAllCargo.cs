/*
 * Lays out all goods in rows on a bare ground, lets them drop and checks how each came to rest.
 * `PutAll` notes every record with its starting place in `places`, which `CheckStands` and
 * `Tilted` then read. `Tilted` comes last because it moves a wall away from its noted place.
 */
using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Engine;

namespace Journeys;

/// <summary>Every kind of cargo is let go a hand's breadth above the ground, and comes to rest upright where it is.</summary>
public sealed class SetsDownAllCargo : Journey
{
    private const float Height = 10;
    private const float Drop = 0.1f;
    private const float RowLength = 34;

    private readonly Dictionary<KrCargoManager.CargoRef, Vector3> places = [];
    private OpenGround ground = null!;

    protected override void Begin()
    {
        ground = new OpenGround(-2, 3, static (_, _) => Height);
        BuildManagers(typeof(KrCargoManager));
    }

    protected override void Play()
    {
        AwaitManagers();
        KrCargoManager.Instance.target = new SceneObject("Player").Transform;
        PutAll();
        // The wait for the models comes before the six seconds in which the pieces settle.
        AwaitModels();
        Pass(6);
        ground.Look(new(0, Height + 24, -42), new(0, Height, 4));
        Picture("all");
        ground.Look(new(-13, Height + 4, -27), new(-9, Height + 0.5f, -12));
        Picture("near");
        foreach ((KrCargoManager.CargoRef piece, Vector3 place) in places) CheckStands(piece, place);
        Tilted();
    }

    /// <summary>In rows, the low ones in front.</summary>
    private void PutAll()
    {
        Vector3 corner = new(-RowLength / 2, Height + Drop, -18);
        float depth = 0;
        // Length weighs a quarter, so long flat goods still come early: 4 m long, 1 m high and 1 m
        // wide counts as 3.
        foreach (Good good in Goods.Cargo.OrderBy(static good => good.Height + good.Width + good.Length / 4))
        {
            var size = new Vector3((float)good.Length, (float)good.Height, (float)good.Width);
            // Rows run from x = -17 to 17. A piece 6 m long at x = 12 would end at 18, so it opens
            // a new row, 1.2 m behind the deepest piece of the last one.
            if (corner.X + size.X > RowLength / 2)
            {
                corner = new Vector3(-RowLength / 2, corner.Y, corner.Z + depth + 1.2f);
                depth = 0;
            }
            // `corner` is the near left corner of the free space, while a piece is placed by its
            // middle.
            Vector3 place = corner + new Vector3(size.X / 2, 0, size.Z / 2);
            string uid = KrCargoManager.Instance.InstantiateCargoObject(good.Id, place, Turn.Euler(0, 90, 0));
            places.Add(KrCargoManager.Instance.GetCargoByUID(uid)!, place);
            corner.X += size.X + 0.8f;
            depth = MathF.Max(depth, size.Z);
        }
    }

    /// <summary>
    /// The height may differ by 0.04 m, less than the drop of 0.1 m, so a piece that hangs where it
    /// was let go fails. An upright value of 0.998 allows about 3.6 degrees.
    /// </summary>
    private static void CheckStands(KrCargoManager.CargoRef piece, Vector3 place)
    {
        string kind = piece.data.cargoID;
        Check(piece.obj && piece.obj.Body, $"{kind} is loose");
        Check(Vector3.Transform(Vector3.UnitY, piece.Rotation).Y > 0.998f, $"{kind} stands upright");
        CheckNear(0, KrUtil.Distance2d(place, piece.Position), 0.05f, $"the way of {kind} over the ground");
        CheckNear(Height, piece.Position.Y, 0.04f, $"the height of {kind}");
    }

    /// <summary>A wall that was knocked over can be put upright.</summary>
    private void Tilted()
    {
        KrCargoManager.CargoRef wall = places.Keys.First(static piece => piece.data.cargoID == Goods.TimberWall);
        // The product rolls the wall by 88 degrees first and then turns it. It lies at z = -30, in
        // front of the first row at -18, clear of the other goods.
        wall.SetPosition(new Vector3(0, Height + 0.4f, -30), Turn.Euler(0, 90, 0) * Turn.Euler(0, 0, 88), SetObjectParams.None);
        Pass(2);
        Check(Vector3.Transform(Vector3.UnitY, wall.Rotation).Y < 0.2f, "the wall lies");
        wall.obj!.ResetObject();
        Pass(4);
        Check(Vector3.Transform(Vector3.UnitY, wall.Rotation).Y > 0.998f, "the wall stands again");
    }
}
