/*
 * Runs DemoPacker once and exits with 0, with 1 on InvalidDataException, or with 2 on wrong
 * arguments.
 */
using Corvelle.Packer;

if (args is not [var demo, var target])
{
    Console.Error.WriteLine("Corvelle.Packer DEMO TARGET   packs what is new in the folder DEMO into the folder TARGET");
    return 2;
}
try
{
    new DemoPacker(demo, target).Pack();
    return 0;
}
catch (InvalidDataException mistake)
{
    Console.Error.WriteLine(mistake.Message);
    return 1;
}
