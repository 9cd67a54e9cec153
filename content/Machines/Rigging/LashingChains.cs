namespace Kr.Content.Machines;

/// <summary>The four chains that hold a machine on the deck of a trailer.</summary>
internal static class LashingChains
{
    private const float Link = 0.11f, Wide = 0.075f, Thick = 0.024f;

    /// <summary>Metres from the middle of a deck to the rings along its edge, and the length of the shortest one.</summary>
    private const float Edge = 1.2f, DeckLength = 8.5f;

    /// <summary>Metres along the deck that a chain takes where there is room, and where there is none.</summary>
    private const float Slope = 0.8f, Steepest = 0.12f;

    /// <param name="main">The body that stands on the deck.</param>
    public static SceneObject AddLashingChains(this Rigging rig, SceneObject main, Bounds footprint)
    {
        var chains = new SceneObject("Lashing chains", main);
        chains.SetActive(false);
        chains.Add<MeshRenderer>(r =>
        {
            r.Mesh = Make(rig, main, footprint);
            r.Material = Models.Material;
            r.EndDistance = 120;
        });
        return chains;
    }

    private static Mesh Make(Rigging rig, SceneObject main, Bounds footprint)
    {
        Bounds[] frame = [.. FrameOf(rig, main)];
        var form = new Form();
        float room = MathF.Max(0, DeckLength - footprint.Size.Z) / 2;
        AddPair(form, frame.MaxBy(static box => box.Max.Z), 1, footprint.Max.Z + room);
        AddPair(form, frame.MinBy(static box => box.Min.Z), -1, room - footprint.Min.Z);
        return GameAxes.MeshOf($"{rig.Machine} chains", form);
    }

    /// <summary>What is solid of the body that stands on wheels or tracks, and of the one that hangs on its hinge.</summary>
    private static IEnumerable<Bounds> FrameOf(Rigging rig, SceneObject main)
    {
        foreach (Mark box in rig.MarksOn(main, Mark.Solid)) yield return box.Box;
        KrArticulatedComponent? hinge = rig.Root.GetInChildren<KrArticulatedComponent>(includeInactive: true);
        if (!hinge) yield break;
        Vector3 ahead = hinge.Transform.Position - main.Transform.Position;
        foreach (Mark box in rig.MarksOn(hinge.Object, Mark.Solid)) yield return new Bounds(box.Middle + ahead, box.Size);
    }

    /// <summary>From both sides of one end of the frame down to the deck.</summary>
    /// <param name="way">1 ahead, -1 behind.</param>
    /// <param name="deckEnd">How far the deck reaches on that way.</param>
    private static void AddPair(Form f, Bounds end, int way, float deckEnd)
    {
        const float Lowest = 0.35f, Highest = 0.9f;
        float at = way > 0 ? end.Max.Z : -end.Min.Z;
        float aside = MathF.Abs(end.Center.X) > 0.2f ? MathF.Abs(end.Center.X) : end.Size.X * 0.3f;
        float slope = Math.Clamp(deckEnd - at, Steepest, Slope);
        float height = Math.Clamp(end.Min.Y + 0.15f, Lowest, Highest);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            AddChain(f, new(side * aside, height, way * (at - 0.08f)), new(side * Edge, 0.02f, way * (at + slope)));
    }

    /// <summary>Every other link is turned by a quarter; in the middle is the lever that tightens them.</summary>
    private static void AddChain(Form f, Vector3 from, Vector3 to)
    {
        int links = (int)(Vector3.Distance(from, to) / Link);
        f.Use(Paints.WornSteel);
        for (int i = 0; i < links; i++)
        {
            bool isFlat = i % 2 == 0;
            f.Beam(On(i - 0.1f), On(i + 1.1f), isFlat ? Wide : Thick, isFlat ? Thick : Wide);
        }
        f.Use(Paints.DrovikRed).Beam(On(links * 0.4f), On(links * 0.6f), 0.09, 0.06);

        Point On(float link)
        {
            Vector3 place = Vector3.Lerp(from, to, link / links);
            return (place.Z, place.Y, place.X);
        }
    }
}
