namespace Kr;

/// <summary>The branches of the skill tree. The values are stored in saved games.</summary>
public enum SkillBranchID { MoneyXP = 0, Business = 1, Earthmoving = 2, Transport = 3, Abrasion = 4 }
