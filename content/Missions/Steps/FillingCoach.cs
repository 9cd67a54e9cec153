using Kr.Content.World;
using Kr.Content.World.Buildings;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

/// <summary>
/// Looks on while material is bought, brought and tipped, whichever truck or trailer the player has. What is still in it is sold first.
/// </summary>
/// <param name="place">Where the material is wanted on the site.</param>
/// <param name="plant">Where it is sold.</param>
/// <param name="chute">Its name at the plant.</param>
internal sealed class FillingCoach(Vector2 place, string plant, string chute) : HintGuide
{
    /// <summary>Shares of a bed: as good as empty, and full enough to leave the plant.</summary>
    private const float EMPTY = 0.04f, FULL = 0.85f;

    /// <summary>The part of a load that is worth a drive.</summary>
    private const float WORTH_IT = 0.6f;

    /// <summary>Metres from its goal at which a truck begins to manoeuvre.</summary>
    private const float ARRIVED = 17;

    private readonly Vector3 mouth = Coaches.MouthOf(plant, chute), bay = Coaches.TipOf(plant);
    private readonly GroundType material = Chute.Of(chute).Material;
    private readonly Func<KrMissionCondition, bool> isBelowChute = When.Below(Chute.Of(chute).Material);
    private readonly Func<KrMissionCondition, bool> isFar = When.PlayerFar(place, ARRIVED);

    public static Act Filling(Vector2 place, string plant, string chute) => Coaches.Coach(() => new FillingCoach(place, plant, chute));

    protected internal override Word? Decide(KrMissionCondition task)
    {
        KrBulkCargoComponent? bed = When.OfRig(static machine => machine.fillStateProvider.OfType<KrBulkCargoComponent>().FirstOrDefault());
        if (!bed) return When.ChangeTo(KrText.Hint_anyTruck);
        bool isEmpty = bed.FillState <= EMPTY;
        if (isEmpty && When.GoodsBed is var goods && goods && goods.HasCargoObjects) return KrText.Hint_noRoomOnTruck;
        if (!isEmpty && bed.ContainedMaterial != material) return Sell(bed);
        if (!isEmpty && !isFar(task)) return KrText.Hint_tipOnSite;
        if (When.IsTipped(bed)) return KrText.Hint_lowerBed;
        float room = bed.MaxFillAmount * KrSkillSystem.SkillProperties.GetEarthCapacityFactor();
        float load = LoadFor(task, material, room, FULL);
        if (bed.FillState < load && isBelowChute(task))
            return KrGravelPlantUnloader.IsAnyUnloading ? KrText.Hint_fills : KrText.Hint_fill;
        if (bed.FillState > WORTH_IT * load) return Word.To(When.OnSite(task, place), KrText.Hint_bringBack);
        return ChuteCoach.Under(mouth, bed) ?? Word.To(mouth, KrText.Hint_toChute);
    }

    private Word Sell(KrBulkCargoComponent bed)
    {
        if (KrUtil.Distance2d(When.Player, bay) > ARRIVED) return Word.To(bay, KrText.Hint_sell);
        return IsInBay(bed) ? Word.To(bay, KrText.Hint_tipInBay) with { IsThere = true } : Word.To(bay, KrText.Hint_intoBay);
    }

    /// <summary>What slides out of the bed falls into the bay.</summary>
    private bool IsInBay(KrBulkCargoComponent bed)
    {
        const float Behind = 0.8f; // the load's way out
        Vector3 outlet = bed.Transform.ToWorldPoint(new((bed.minBounds.X + bed.maxBounds.X) / 2, 0, bed.minBounds.Z - Behind));
        Vector2 way = (outlet - bay).OnMap(), inwards = Layout.Shared[plant].Inwards;
        float deep = MathF.Abs(Vector2.Dot(way, inwards)), aside = MathF.Abs(Vector2.Dot(way, Line.Right(inwards)));
        return deep < GravelPlants.BayDepth / 2 && aside < GravelPlants.BayWidth / 2;
    }
}
