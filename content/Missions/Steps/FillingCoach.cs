using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.Content.Missions;

/// <summary>
/// Looks on while material is bought, brought and tipped, whichever truck or trailer the player has. What is still in it is sold first.
/// </summary>
internal static class FillingCoach
{
    /// <summary>Shares of a bed: as good as empty, and full enough to leave the plant.</summary>
    private const float EMPTY = 0.04f, FULL = 0.85f;

    /// <summary>The part of a load that is worth a drive.</summary>
    private const float WORTH_IT = 0.6f;

    /// <summary>Metres from its goal at which a truck begins to manoeuvre.</summary>
    private const float ARRIVED = 17;

    /// <param name="place">Where the material is wanted on the site.</param>
    /// <param name="plant">Where it is sold.</param>
    /// <param name="chute">Its name at the plant.</param>
    public static Act Filling(Vector2 place, string plant, string chute)
    {
        Vector3 mouth = Coaches.MouthOf(plant, chute), bay = Coaches.TipOf(plant);
        GroundType material = Coaches.MaterialOf(chute);
        Func<KrMissionCondition, bool> hasOther = With((bed, _) => bed.FillState > EMPTY && bed.ContainedMaterial != material);
        Func<KrMissionCondition, bool> isFar = When.PlayerFar(place, ARRIVED);
        Func<KrMissionCondition, bool> isToFill = When.All(When.Below(material),
            With(static (bed, task) => bed.FillState < LoadFor(bed, task)));
        return Coaches.Coach([
            new(KrText.Hint_anyTruck, static _ => !Bed),
            new(KrText.Hint_noRoomOnTruck, With(static (bed, _) => CarriesGoods && bed.FillState <= EMPTY)),
            new(KrText.Hint_sell, task => hasOther(task) && IsFar(bay)) { Goal = _ => bay },
            new(KrText.Hint_intoBay, task => hasOther(task) && !IsInBay(plant)) { Goal = _ => bay },
            new(KrText.Hint_tipInBay, hasOther) { Goal = _ => bay, Control = InputElement.Thumbstick_Right },
            new(KrText.Hint_tipOnSite, With((bed, task) => !isFar(task) && bed.FillState > EMPTY))
            {
                Control = InputElement.Thumbstick_Right,
            },
            new(KrText.Hint_lowerBed, With(static (bed, _) => When.IsTipped(bed))) { Control = InputElement.Thumbstick_Right },
            new(KrText.Hint_fills, task => isToFill(task) && KrGravelPlantUnloader.IsAnyUnloading),
            new(KrText.Hint_fill, isToFill) { IsAim = true }, // who still read it a moment later would stop it
            new(KrText.Hint_bringBack, With(static (bed, task) => bed.FillState > WORTH_IT * LoadFor(bed, task)))
            {
                Goal = task => When.OnSite(task, place),
            },
            .. ChuteCoach.Under(mouth, static () => Bed),
            new(KrText.Hint_toChute, static _ => true) { Goal = _ => mouth }]);
    }

    /// <summary>The share of the bed that the player is told to fill: a large one holds more than a small task takes.</summary>
    private static float LoadFor(KrBulkCargoComponent bed, KrMissionCondition task)
    {
        float room = bed.MaxFillAmount * KrSkillSystem.SkillProperties.GetEarthCapacityFactor();
        return task.bulk is { } wanted ? MathF.Min(FULL, wanted.Volume / room) : FULL;
    }

    private static Func<KrMissionCondition, bool> With(Func<KrBulkCargoComponent, KrMissionCondition, bool> isSo) =>
        task => Bed is var bed && bed && isSo(bed, task);

    private static KrBulkCargoComponent? Bed =>
        When.OfRig(static machine => machine.fillStateProvider.OfType<KrBulkCargoComponent>().FirstOrDefault());

    private static bool CarriesGoods => When.GoodsBed is var goods && goods && goods.HasCargoObjects;

    /// <summary>What slides out of the bed falls into the bay.</summary>
    private static bool IsInBay(string plant)
    {
        const float Behind = 0.8f; // the load's way out
        KrBulkCargoComponent bed = Bed!;
        Vector3 outlet = bed.Transform.ToWorldPoint(new((bed.minBounds.X + bed.maxBounds.X) / 2, 0, bed.minBounds.Z - Behind));
        return Coaches.IsInBay(plant, outlet);
    }

    private static bool IsFar(Vector3 place) => KrUtil.Distance2d(KrMachineManager.CurrentMachine!.GetPosition(), place) > ARRIVED;
}
