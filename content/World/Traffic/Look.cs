using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Traffic;

internal enum HairCut { Short, Parted, Bob, Long, Tail }

internal enum Bag { None, Shoulder, Rucksack, Shopping }

/// <summary>How somebody in the streets is built and dressed.</summary>
internal sealed record Look(Finish Coat, Finish Legs, Finish Skin, Finish Hair, HairCut Cut)
{
    /// <summary>Heights of a hem from the hips.</summary>
    private const double Jacket = -0.08, LongCoat = -0.23, Skirt = -0.36;

    public bool IsWoman { get; init; }

    /// <summary>Metres from the hips to the hem of the coat.</summary>
    public double Hem { get; init; } = Jacket;

    /// <summary>What is seen between the open fronts of the coat.</summary>
    public Finish? Shirt { get; init; }

    /// <summary>Nothing holds its fronts together.</summary>
    public bool IsOpen { get; init; }

    public Finish? Scarf { get; init; }

    public Finish? Gloves { get; init; }

    /// <summary>Those of a shirt below a waistcoat; else the coat has its own.</summary>
    public Finish? Sleeves { get; init; }

    public bool HasBareArms { get; init; }

    public Finish? Helmet { get; init; }

    public Finish Shoes { get; init; } = ShoeBlack;

    public Bag Bag { get; init; }

    /// <summary>In turn, so that not many in a street look the same.</summary>
    public static readonly Look[] Townspeople =
    [
        new(ClothPlum, ClothSoot, SkinFair, HairBrown, HairCut.Bob)
        {
            IsWoman = true, Hem = LongCoat, Scarf = ClothOat, Bag = Bag.Shoulder,
        },
        new(ClothOat, Jeans, SkinTan, HairBrown, HairCut.Short) { HasBareArms = true, Shoes = ShoeWhite },
        new(ClothInk, ClothSand, SkinFair, HairBlond, HairCut.Parted) { Shirt = ClothOat, IsOpen = true, Shoes = ShoeBrown },
        new(ClothSage, Jeans, SkinFair, HairBlond, HairCut.Tail) { IsWoman = true, Shoes = ShoeWhite, Bag = Bag.Rucksack },
        new(ClothSoot, ClothSlate, SkinFair, HairGrey, HairCut.Short) { Hem = LongCoat, Shirt = ClothOat },
        new(ClothTeal, SkinDeep, SkinDeep, HairBlack, HairCut.Long) { IsWoman = true, Hem = Skirt },
        new(ClothRust, ClothSoot, SkinBrown, HairBlack, HairCut.Short)
        {
            Shirt = ClothSlate, IsOpen = true, Shoes = ShoeBrown, Bag = Bag.Rucksack,
        },
        new(ClothSand, ClothInk, SkinTan, HairGrey, HairCut.Bob) { IsWoman = true, Shirt = ClothOat, IsOpen = true, Bag = Bag.Shopping },
        new(ClothMoss, Jeans, SkinTan, HairBlack, HairCut.Parted)
        {
            Shirt = ClothOat, IsOpen = true, Shoes = ShoeWhite, Bag = Bag.Shoulder,
        },
        new(ClothHoney, ClothSoot, SkinFair, HairBrown, HairCut.Long) { IsWoman = true, Scarf = ClothRust, Shoes = ShoeBrown },
        new(ClothPine, ClothSand, SkinFair, HairBrown, HairCut.Parted) { Shoes = ShoeBrown, Bag = Bag.Shopping },
        new(ClothOat, Jeans, SkinBrown, HairBlack, HairCut.Tail) { IsWoman = true, HasBareArms = true, Bag = Bag.Shoulder },
    ];

    /// <summary>Somebody in a waistcoat that is seen from afar.</summary>
    public static Look OfLabourer(int number)
    {
        Look own = Townspeople[(number * 2 + 2) % Townspeople.Length];
        return new(number % 3 == 2 ? VestYellow : SafetyVest, number % 2 == 0 ? ClothSoot : ClothInk, own.Skin, own.Hair, HairCut.Short)
        {
            Sleeves = number % 2 == 0 ? ClothInk : ClothSlate,
            Helmet = number % 2 == 0 ? Paints.Helmet : BrennarYellow.On(Engine.SurfaceKind.Plastic),
            Gloves = number % 2 == 0 ? Leather : ClothHoney,
            Shoes = ShoeBrown,
        };
    }
}
