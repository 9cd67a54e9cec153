namespace Kr;

/// <summary>The rows of a finance sheet. The values are stored in saved games.</summary>
public enum TransactionItem
{
    Mission = 0,
    Achievement = 1,
    MachineSale = 2,
    MaterialSale = 3,
    Loan = 4,
    BuildingSale = 5,
    BuildingRental = 6,
    BuildingPermission = 7,
    HomebaseExtensionPurchase = 8,
    MachinePurchase = 9,
    MaterialPurchase = 10,
    Penalties = 11,
    Delivery = 12,
    LoanRepaid = 13,
    LoanRate = 14,
    MachineRental = 15,
    MachineMaintainings = 16,
    Employee = 17,
    HomebaseMaintainings = 18,
    InAppPurchase = 19,
    HomebaseExtensionSale = 20,
}
