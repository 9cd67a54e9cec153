namespace Kr.Content.Cargo;

/// <summary>What the game knows of all cargo.</summary>
public static class CargoCatalogue
{
    /// <summary>Gives the game its cargo.</summary>
    public static void Set(KrCargoManager manager)
    {
        Register();
        CargoMarks.Set();
        manager.cargoData = Create();
    }

    /// <summary>Makes known what pieces are made of in the world.</summary>
    public static void Register()
    {
        foreach (Good good in Goods.Cargo) Resources.Register(PathOf(good), () => CargoBuild.Make(good));
    }

    /// <summary>New entries, as the market changes their prices.</summary>
    public static KrCargoObject.CargoData[] Create() => Array.ConvertAll(Goods.Cargo, EntryOf);

    public static KrCargoObject.CargoData EntryOf(Good good)
    {
        Vector3 size = SizeOf(good);
        return new()
        {
            id = good.Id,
            price = good.Price,
            loadingPath = PathOf(good),
            spritePath = $"UI/Cargo/{good.Id}",
            colliderSize = size,
            colliderCenter = new Vector3(0, size.Y / 2, 0),
            locationType = good.IsForSale ? good.Seller : KrLocationType.Undefined,
            minStage = good.Stage,
            dimensions = CellsOf(size),
            cargoRank = good.Rank,
            transportType = TransportOf(CellsOf(size), good.Rank),
        };
    }

    /// <summary>The smallest kind of truck that takes a piece.</summary>
    private static KrCargoObject.CargoTransportType TransportOf(Int3 cells, KrMachineCategoryRank rank)
    {
        if (rank == KrMachineCategoryRank.Rank1 && Fits(cells, new(2, 2, 3))) return KrCargoObject.CargoTransportType.Standard;
        bool isForFlatbed = rank <= KrMachineCategoryRank.Rank2 && Fits(cells, new(2, 3, 5));
        return isForFlatbed ? KrCargoObject.CargoTransportType.Flatbed : KrCargoObject.CargoTransportType.Trailer;
    }

    private static bool Fits(Int3 cells, Int3 area) => cells.x <= area.x && cells.y <= area.y && cells.z <= area.z;

    /// <summary>In the game's axes: across, up, along.</summary>
    public static Vector3 SizeOf(Good good) => new((float)good.Width, (float)good.Height, (float)good.Length);

    /// <summary>The cells of a loading grid that a piece takes.</summary>
    private static Int3 CellsOf(Vector3 size)
    {
        const float Squeeze = 0.01f; // a piece as long as its cells fits into them
        Vector3 cells = (size - new Vector3(Squeeze)) / KrCargoManager.cargoGridDimension;
        return new((int)MathF.Ceiling(cells.X), (int)MathF.Ceiling(cells.Y), (int)MathF.Ceiling(cells.Z));
    }

    private static string PathOf(Good good) => $"Cargo/{good.Id}";
}
