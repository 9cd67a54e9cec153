using Kr.Localization;
using Kr.Mission;
using Kr.UI;

namespace Kr.Content.Machines;

// How the crane works: standing on its two legs it unfolds, and its menu folds it again.
internal sealed partial record LoaderCrane
{
    /// <summary>Of about the same weight.</summary>
    private const int FewBeams = 4;

    private const float BeamWay = 1.3f;
    private const float JackWay = 0.77f;

    /// <summary>Degrees to which the hook is looked at from aside: behind it stands the column.</summary>
    private const int FromSide = 110;

    /// <summary>Metres within which pieces are looked for when the crane begins to work.</summary>
    private const float Nearby = 15;

    /// <param name="uid">The first of twenty numbers for its parts.</param>
    public void Rig(Rigging rig, uint uid, KrMachineCategoryRank ranks, CatalogueRow row)
    {
        Outriggers.StandTogether(
            rig.AddOutrigger(("OutriggerLeft", BeamWay, 0.15f), ("JackLeft", JackWay, 0.1f), uid),
            rig.AddOutrigger(("OutriggerRight", BeamWay, 0.15f), ("JackRight", JackWay, 0.1f), uid + 2));
        AddPart(rig, "Column", 0.4f, 8);
        KrMovementComponent column = rig.Swings("Column", uid + 4, part =>
        {
            part.Swing();
            part.maxSpeed = 0.55f;
            part.speedIncrease = 0.5f;
            part.retractionStateThreshold = 0.02f;
        });
        AddPart(rig, "CraneBoom", 0.35f, 6);
        KrMovementComponent boom = rig.Tips("CraneBoom", uid + 5, (float)RestingBoom, 80, part =>
        {
            part.Boom();
            part.maxSpeed = 0.35f;
            part.speedIncrease = 0.4f;
        });
        AddPart(rig, "CraneArm", 0.3f, 4);
        KrMovementComponent arm = rig.Tips("CraneArm", uid + 6, (float)FoldedArm, 4, part =>
        {
            part.Stick();
            part.maxSpeed = 0.6f;
            part.speedIncrease = 0.5f;
        });
        KrMovementComponent[] beams = [.. AddExtensions(rig, uid + 7)];
        List<KrMovementComponent> parts = [column, boom, arm, .. beams];
        rig.AddFolding("Column", parts, KrText.foldCrane);
        float height = row.Jobs.First(static job => job.category == KrMachineCategory.Hook).workingHeight;
        AddWinch(rig, uid + 15, boom, ranks, (int)height);
        rig.ComesGentlyTo(column, beams, tips: [boom, arm]);
        AddViews(rig);
    }

    /// <summary>The line from the column to the hook.</summary>
    public KrTransformChain[] ReachOf(Rigging rig) => rig.Chain("Column", "CraneBoom", "CraneArm", $"CraneExtension{Extensions}");

    /// <param name="inertia">That of a crane of usual strength, in t·m².</param>
    private void AddPart(Rigging rig, string name, float tonnes, float inertia) =>
        rig.AddSluggishBody(name, tonnes, inertia * (float)(Strength * Strength));

    /// <summary>All slide out at the same time.</summary>
    private IEnumerable<KrMovementComponent> AddExtensions(Rigging rig, uint uid)
    {
        for (int i = 0; i < Extensions; i++)
        {
            string name = $"CraneExtension{i + 1}";
            // In a long chain each beam has to be heavier than the next, or it gives way when all of them stop.
            float tonnes = Extensions > FewBeams ? 0.06f * (Extensions - i) / rig.Heaviness : 0.15f - i * 0.015f;
            rig.AddBody(name, KrLayer.M_CompIgnore, tonnes);
            yield return rig.Slides(name, uid + (uint)i, Vector3.UnitZ, (float)Way, part =>
            {
                part.Bucket();
                part.iconType = KrUIVirtualInput.IconType.Beam_In_Out;
                part.maxSpeed = 0.45f;
                part.speedIncrease = 0.6f;
                part.limitLerpRange = 0.05f;
            });
        }
    }

    private void AddWinch(Rigging rig, uint uid, KrMovementComponent boom, KrMachineCategoryRank ranks, int height)
    {
        const float Wide = 2.6f, High = 4, Deep = 0.9f; // from cab to bed
        var winch = new Hooks.Winch(ranks, height, Longest: 14, Speed: 0.9f) { Apart = 0.1f, Size = 0.62f, Shortest = 0.45f };
        KrHookComponent hook = rig.AddHook(winch, uid, boom, upright: rig["Column"]);
        hook.foldingRoom = new(rig["Column"].Transform.LocalPosition with { X = 0 }, new(Wide, High, Deep));
    }

    private static void AddViews(Rigging rig)
    {
        rig.LookAtLift(13, fromSide: 34, tilt: 30).findWork = FindWork;
        rig.LookAroundLift("BoomView", 12);
        rig.LookAtHook(6, FromSide);
    }

    /// <summary>The nearest piece that stands on the ground, or else the nearest place for what the truck has brought.</summary>
    private static Vector3? FindWork(Vector3 near)
    {
        if (!KrCargoManager.Instance) return null;
        IEnumerable<Vector3> pieces = KrCargoManager.Instance.GetCargosInRange(near, Nearby)
            .Where(static piece => piece.IsLoose).Select(static piece => piece.Position);
        return WorkPlaces.Nearest(pieces, near) ?? WorkPlaces.Nearest(PlacesForCargo, near);
    }

    private static IEnumerable<Vector3> PlacesForCargo => WorkPlaces.Tasks<KrConditionDeliverObjects>()
        .SelectMany(static task => task.triggers).Select(static place => place.Transform.Position);
}
