using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Traffic;

internal enum HairCut { Short, Parted, Bob, Long, Tail }

internal enum Bag { None, Shoulder, Rucksack, Shopping }

/// <summary>How somebody in the streets is built and dressed.</summary>
internal sealed record Look(Finish Coat, Finish Legs, Finish Skin, Finish Hair, HairCut Cut)
{
    /// <summary>Heights of a hem from the hips.</summary>
    private const double Jacket = -0.08, Skirt = -0.36;

    public bool IsWoman { get; init; }

    /// <summary>Metres from the hips to the hem of the coat.</summary>
    public double Hem { get; init; } = Jacket;

    /// <summary>What is seen between the open fronts of the coat.</summary>
    public Finish? Shirt { get; init; }

    /// <summary>Nothing holds its fronts together.</summary>
    public bool IsOpen { get; init; }

    public Finish? Scarf { get; init; }

    public Finish? Gloves { get; init; }

    /// <summary>Those of a shirt below a waistcoat; otherwise the coat has its own.</summary>
    public Finish? Sleeves { get; init; }

    /// <summary>In a T-shirt or a summer dress.</summary>
    public bool HasBareArms { get; init; }

    /// <summary>What is worn below the belt over the hips, such as a skirt in another colour than the blouse.</summary>
    public Finish? Below { get; init; }

    public bool IsInShorts { get; init; }

    /// <summary>A skirt that lies on the thighs, for its wearer sits.</summary>
    public Finish? Lap { get; init; }

    /// <summary>Of straw, with a wide brim.</summary>
    public Finish? SunHat { get; init; }

    public bool HasSunglasses { get; init; }

    /// <summary>With an open mouth; everybody else smiles.</summary>
    public bool Laughs { get; init; }

    /// <summary>Children have larger ones for their size.</summary>
    public double HeadSize { get; init; } = 1.07;

    /// <summary>1 as always, larger for those who can't believe what they see, and 0 while they are shut.</summary>
    public double EyeSize { get; init; } = 1;

    /// <summary>The fingers of a hand close round what it holds.</summary>
    public bool GripsLeft { get; init; }

    public bool GripsRight { get; init; }

    public Finish Eyes => Hair == HairBlond ? EyeBlue : Hair == HairGrey ? EyeGreen : EyeBrown;

    public Finish Shins => IsInShorts ? Skin : Legs;

    public Finish? Helmet { get; init; }

    public Finish Shoes { get; init; } = ShoeBlack;

    public Bag Bag { get; init; }

    /// <summary>In turn, so that not many in a street look the same. It is summer.</summary>
    public static readonly Look[] Townspeople =
    [
        new(ClothPlum.Lighter(34), SkinFair, SkinFair, HairBrown, HairCut.Bob)
        {
            IsWoman = true, Hem = Skirt, HasBareArms = true, Shoes = ShoeBrown, Bag = Bag.Shoulder,
        },
        new(ClothOat, Jeans, SkinTan, HairBrown, HairCut.Short) { HasBareArms = true, Shoes = ShoeWhite },
        new(ClothInk.Lighter(30), ClothSand, SkinFair, HairBlond, HairCut.Parted)
        {
            HasBareArms = true, Shirt = ClothOat, IsOpen = true, Shoes = ShoeBrown,
        },
        new(ClothSage.Lighter(24), Jeans, SkinFair, HairBlond, HairCut.Tail)
        {
            IsWoman = true, HasBareArms = true, Shoes = ShoeWhite, Bag = Bag.Rucksack,
        },
        new(ClothSlate, ClothSand, SkinFair, HairGrey, HairCut.Short) { Shirt = ClothOat, IsOpen = true, Shoes = ShoeBrown },
        new(ClothTeal.Lighter(24), SkinDeep, SkinDeep, HairBlack, HairCut.Long) { IsWoman = true, Hem = Skirt, HasBareArms = true },
        new(ClothRust.Lighter(30), ClothSlate, SkinBrown, HairBlack, HairCut.Short)
        {
            HasBareArms = true, Shirt = ClothOat, IsOpen = true, Shoes = ShoeBrown, Bag = Bag.Rucksack,
        },
        new(ClothSand, ClothInk, SkinTan, HairGrey, HairCut.Bob) { IsWoman = true, Shirt = ClothOat, IsOpen = true, Bag = Bag.Shopping },
        new(ClothMoss.Lighter(24), Jeans, SkinTan, HairBlack, HairCut.Parted)
        {
            HasBareArms = true, Shoes = ShoeWhite, Bag = Bag.Shoulder,
        },
        new(ClothHoney.Lighter(24), ClothSlate, SkinFair, HairBrown, HairCut.Long) { IsWoman = true, HasBareArms = true,
            Shoes = ShoeBrown },
        new(ClothPine.Lighter(30), ClothSand, SkinFair, HairBrown, HairCut.Parted)
        {
            HasBareArms = true, IsInShorts = true, Shoes = ShoeBrown, Bag = Bag.Shopping,
        },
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
