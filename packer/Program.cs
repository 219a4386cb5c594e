using Corvelle.Packer;

if (args is not [var demo, var target])
{
    Console.Error.WriteLine("Corvelle.Packer DEMO TARGET   packs what is new in the folder DEMO into the folder TARGET");
    return 2;
}
new DemoPacker(demo, target).Pack();
return 0;
