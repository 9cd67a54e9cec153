using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>The cargo on a flatbed. All arrays have one entry for each piece.</summary>
public sealed class KrCargoAreaMobilePersistence : KrMachineComponentPersistence
{
    public bool fixated;
    public string[] cargoIDs = [], cargoUIDs = [];
    public KrCargoObject.AdditionalType[] cargoType = [];
    public Vector3[] localPositions = [];
    public float[] fillStates = [];

    /// <summary>The places that each piece takes.</summary>
    public List<List<Int3>> loadingIndicies = [];

    /// <summary>All that is known of each piece, also what lies in it. Without entries in old saves.</summary>
    public KrCargoPersistence?[] cargos = [];

    protected override void Fields(KrRecordFields fields)
    {
        bool isLoaded = cargoIDs.Length > 0;
        fields.Of(ref isLoaded);
        if (!isLoaded) return;
        fields.Of(ref fixated);
        SetCount(fields.Count(cargoIDs.Length));
        for (int i = 0; i < cargoIDs.Length; i++)
        {
            fields.Of(ref cargoIDs[i]);
            fields.Of(ref cargoUIDs[i]);
            fields.Of(ref cargoType[i]);
            fields.Of(ref localPositions[i]);
            fields.After(1.0f).Of(ref fillStates[i]);
        }
        fields.Of(loadingIndicies, static (fields, ref places) =>
            fields.Of(places ??= [], static (fields, ref place) => fields.Of(ref place)));
        for (int i = 0; i < cargos.Length; i++) KrCargoPersistence.Fields(fields, ref cargos[i]);
    }

    private void SetCount(int count)
    {
        Array.Resize(ref cargoIDs, count);
        Array.Resize(ref cargoUIDs, count);
        Array.Resize(ref cargoType, count);
        Array.Resize(ref localPositions, count);
        Array.Resize(ref fillStates, count);
        Array.Resize(ref cargos, count);
    }
}
